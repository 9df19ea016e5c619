#pragma once

namespace app {

// Some news is read only once it may be seen, such as what a spin has changed. While this lives, the seconds
// in a record count from when its reply came.
class LateNews {
 public:
  static void OnSlotAnswer();    // to a spin or a pick
  static double SlotAnswerAt();  // when the last one came, by the world's real time

  explicit LateNews(double arrivedAt);
  LateNews(const LateNews&) = delete;
  LateNews& operator=(const LateNews&) = delete;
  ~LateNews();

  static double Age();                        // of what is read now, in seconds
  static double SecondsLeft(double seconds);  // of those that a record gives
};

}  // namespace app

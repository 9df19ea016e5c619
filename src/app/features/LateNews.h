#pragma once

namespace app {

// Some news is read only once it may be seen, such as what a spin has changed. While this lives, the seconds
// in a record count from when its reply came.
class LateNews {
 public:
  explicit LateNews(double arrivedAt);  // by the world's real time
  LateNews(const LateNews&) = delete;
  LateNews& operator=(const LateNews&) = delete;
  ~LateNews();

  static double SecondsLeft(double seconds);  // of those that a record gives
};

}  // namespace app

#pragma once

#include <functional>
#include <optional>

#include "app/features/Countdown.h"
#include "engine/Component.h"
#include "engine/picture/ITextView.h"

namespace ui {

// Shows how long something is left, and hides its object once it is over. Features that show more than a
// label derive from it.
class BaseTimer : public engine::Component {
 public:
  // Shows its object and counts; nothing to count is the end at once. What it counted before is forgotten,
  // with its callback. While it is hidden the time runs on, but only a timer that can be seen reports the
  // end.
  void StartTimer(std::optional<app::Countdown> time, std::function<void()> onComplete = nullptr);
  void StopTimer(bool callCompleteEvent);
  int64_t GetTime() const { return int64_t(GetTimeFloat()); }  // whole seconds; 0 when nothing runs
  double GetTimeFloat() const;
  virtual void DisableTimer(bool hide = true);  // forgets what it counts

  engine::Ref<engine::ITextView> timerLabel;  // the one on its own object unless set

  void OnUpdate() override;
  DESCRIBE(BaseTimer, (Component), timerLabel)

 protected:
  virtual void OnStartTimer() {}
  virtual void ShowTime(int64_t seconds);  // 59:59, or 1d 1h
  virtual void OnLabelUpdate() {}
  virtual void OnComplete();

 private:
  std::optional<app::Countdown> _time;
  std::function<void()> _onComplete;
};

}  // namespace ui

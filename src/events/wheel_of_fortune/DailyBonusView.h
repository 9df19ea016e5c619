#pragma once

#include "WOFPresenter.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"

namespace events::wheel_of_fortune {

// A paper lantern that tells by how much its day multiplies. Its animator has the modes.
class DailyBonusDayView : public engine::Component {
 public:
  enum class ModeEnum { Today, TodayFree, Tomorrow, Yesterday, Disable };
  void Show(float mult, ModeEnum mode);
  void AnimateMultipl(float mult, double delay);  // it changes after so many seconds

  engine::Ref<engine::ITextView> multLabel;
  engine::Ref<engine::Animator> backAnimator, textAnimator;  // the second knows "Change"
  float textOuteAnimLength = 0.12f;                          // seconds until the old text can't be seen
  DESCRIBE(DailyBonusDayView, (Component), multLabel, backAnimator, textAnimator, textOuteAnimLength)

 private:
  engine::Task<> Change(float mult, double delay);

  engine::TaskHandle _animation;
  ModeEnum _mode = ModeEnum::Disable;
  float _mult = 0;  // that it shows, or is about to
};
DESCRIBE_ENUM(DailyBonusDayView::ModeEnum, Today, TodayFree, Tomorrow, Yesterday, Disable)

// The days in a row: today in the middle, what was before it and what comes.
class DailyBonusView : public engine::Component {
 public:
  // One that is new moves on by a day before the player's eyes.
  void ShowData(const app::IWOFConfiguration& config, bool isNew);

  std::vector<engine::Ref<DailyBonusDayView>> days;  // seven
  engine::Ref<engine::ITextView> daysLabel;  // what today and tomorrow are worth
  float multiplyerAnimationDelay = 0.12f;  // seconds from one day to the next
  DESCRIBE(DailyBonusView, (Component), days, daysLabel, multiplyerAnimationDelay)
};

}  // namespace events::wheel_of_fortune

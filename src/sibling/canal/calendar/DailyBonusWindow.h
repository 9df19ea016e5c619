#pragma once

#include "DwDailyBonus.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventWindow.h"

namespace sibling::canal {

// A day on the tide gauge.
class DailyBonusDay : public engine::Component {
 public:
  void Set(const DailyBonusDayData& day);
  enum class Look { Collected, Active, Off };
  void Show(Look look);
  void CollectDay();

  engine::Ref<engine::ITextView> title;
  engine::Ref<engine::SceneObject> collected;
  engine::Ref<engine::Animator> animator;  // "Collected", "Active", "Off"; "Collect" is today's way
  engine::Ref<engine::SceneObject> bustersContainer, coinsContainer;
  engine::Ref<engine::ITextView> bustersCount, coinsCount;
  DESCRIBE(DailyBonusDay, (Component), title, collected, animator, bustersContainer, coinsContainer,
           bustersCount, coinsCount)
};

// Shows what each day brings, and hands over what today has brought.
class DailyBonusWindow
    : public ui::WindowOf<ui::WindowType::DWDailyBonusWindow, ui::Nothing, events::BaseEventWindow> {
 public:
  std::vector<engine::Ref<DailyBonusDay>> days;
  engine::Ref<engine::ITextView> timerDescription;
  engine::Ref<engine::AudioClip> collectSound;
  float clampAnimationDuration = 1.2f;  // seconds in which the water rises
  void OnUpdate() override;
  bool TryClose() override { return _clamped && WindowOf::TryClose(); }
  DESCRIBE(DailyBonusWindow, (WindowOf), days, timerDescription, collectSound, clampAnimationDuration)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnState() override;
  void OnClosed() override;

 private:
  engine::Task<> CollectToday();
  engine::Task<> AskForNextDay();

  bool _clamped = true;  // the player has all that today brings
  int64_t _lastSecondsOnTimer = -1;
  engine::TaskHandle _collecting, _asking;
};

// Asks in the park what the day brings, and shows it. Phones may keep the game for days: who comes back to it
// there has come, too.
class DailyBonusController : public engine::Component {
 public:
  void OnStart() override { _checking = Run(CheckAndShowWindow()); }
  void OnPause(bool paused) override;
  DESCRIBE(DailyBonusController, (Component))

 private:
  engine::Task<> CheckAndShowWindow();

  engine::TaskHandle _checking;
};

}  // namespace sibling::canal

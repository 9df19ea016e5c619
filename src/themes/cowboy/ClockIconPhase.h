#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/Drawable.h"
#include "engine/sound/AudioClip.h"

namespace themes::cowboy {

// What time it is at the station. Every fourth phase is noon.
class ClockPhase : public engine::Component {
 public:
  static bool IsNoon(int phase) { return phase >= 4 && phase % 4 == 0; }
  void StopGlowAtNoon() {
    if (IsNoon(now)) now = 0;
  }

  int now = 0;
  DESCRIBE(ClockPhase, (Component), now)
};

// A clock: one of the icons, or the large one beside the reels. Its glow follows its hand.
class ClockIconPhaseController : public engine::Component {
 public:
  void SetPhase(int phase);  // at once
  engine::Task<> ChangePhase(int phase, float duration);

  engine::Ref<ClockPhase> time;
  engine::Ref<engine::Drawable> glow;
  engine::Ref<engine::SceneObject> hourArrow;
  engine::Ref<engine::AudioClip> clockSound, noonSound;

  void OnEnable() override { SetPhase(time->now); }
  void OnUpdate() override;
  DESCRIBE(ClockIconPhaseController, (Component), time, glow, hourArrow, clockSound, noonSound)
};

// Sets the clocks by "cowboy.clockPhase".
class ExtraSpinActionClockIconPhase : public app::ExtraSpinActionsParserAbstract,
                                      public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  engine::Ref<ClockPhase> time;
  engine::Ref<ClockIconPhaseController> globalClock;
  int clockItemId = 10;
  float duration = 0.5f;  // seconds
  DESCRIBE(ExtraSpinActionClockIconPhase, (ExtraSpinActionsParserAbstract), time, globalClock, clockItemId,
           duration)

 private:
  engine::Task<> SetClocks(engine::Ref<app::ISlotMachine> machine, int phase);
};

}  // namespace themes::cowboy

/*
 * Reshapes two parts of the classic spin through overrides: how the reel gathers speed and how it
 * lands. The landing sets the position by elapsed time between a start and a target that are taken
 * once.
 */
#include "SlotReelSpinAnimationClassicGoodInterpolate.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(SlotReelSpinAnimationClassicGoodInterpolate)

using engine::Vector3;

class SlotReelSpinAnimationClassicGoodInterpolate::Animation
    : public SlotReelSpinAnimationClassic::Animation {
 public:
  Animation(SlotReelSpinAnimationClassicGoodInterpolate& settings, IReelWindowVisual& visual, int reelIndex,
            IReelSpinAnimationState& state)
      : SlotReelSpinAnimationClassic::Animation(settings, visual, reelIndex, state),
        _startDuration(settings.startInterpolationDurationOverride) {}

 private:
  float SpeedAt(float time) const override {
    const auto& curve = _settings->beginVelocity;
    // The curve is stretched to the override: one 2 s long with an override of 0.5 s is read at 1
    // s when time is 0.25.
    return curve.Evaluate(_startDuration > 0 ? time * curve.LastTime() / _startDuration : time);
  }

  engine::Task<> Land() override {
    const Vector3 target = AppendResult(-2 * _settings->itemsAbove);
    // One last frame of movement is added as velocity is cleared, because the loop below sets the
    // position itself.
    const Vector3 from = Visual().position + std::exchange(Visual().velocity, {}) * FrameSeconds();
    for (float time = 0; time <= LandingDuration(); time += FrameSeconds()) {
      PlayStopSound(time);
      Visual().position = Mix(target, from, FreedomAt(time));
      co_await engine::NextFrame();
    }
  }

  float _startDuration;
};

std::shared_ptr<app::IStoppableAction> SlotReelSpinAnimationClassicGoodInterpolate::Create(
    IReelWindowVisual& window, int reelIndex, IReelSpinAnimationState& state) {
  return std::make_shared<Animation>(*this, window, reelIndex, state);
}

}  // namespace slot_machine

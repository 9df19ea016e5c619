#pragma once

#include "SlotReelRollAnimation.h"
#include "engine/motion/Curve.h"

namespace slot_machine {

// A reel that gathers speed, rolls, and is drawn ever more to the place where it lands.
class SlotReelSpinAnimationClassic : public SlotReelRollAnimation {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;
  float GetStopAnimationDuration() const override { return finalInterpolationCoeff.LastTime(); }

  engine::Curve beginVelocity = engine::Curve::Linear();  // factor of the speed, by seconds
  engine::Curve finalInterpolationCoeff =
      engine::Curve::Linear(0, 1, 1, 0);          // how freely the reel still rolls
  engine::Vector2 direction{0, 1};                // units a second
  float finalInterpolationDurationOverride = -1;  // lands in this time in place of the curve's, if above 0
  DESCRIBE(SlotReelSpinAnimationClassic, (SlotReelRollAnimation), beginVelocity, finalInterpolationCoeff,
           direction, finalInterpolationDurationOverride)

 protected:
  class Animation;
};

class SlotReelSpinAnimationClassic::Animation : public Roll {
 public:
  Animation(SlotReelSpinAnimationClassic& settings, IReelWindowVisual& visual, int reelIndex,
            IReelSpinAnimationState& state);

 protected:
  engine::Task<> Process() override;
  virtual float SpeedAt(float time) const { return _settings->beginVelocity.Evaluate(time); }
  virtual engine::Task<> Land();

  // How much of the free way is left at this time of the landing.
  float FreedomAt(float time) const;
  float LandingDuration() const;
  // Once, when half of the landing is over.
  void PlayStopSound(float time);

  engine::Ref<SlotReelSpinAnimationClassic> _settings;

 private:
  bool _hasSounded = false;
};

}  // namespace slot_machine

#pragma once

#include "slot_machine/spinning/SlotReelRollAnimation.h"

namespace slot_machine {

// A reel with weight: it speeds up evenly, rolls, brakes evenly, goes a little too far and springs back. Its
// speeds are positive, so its rows lie the other way round: the first one lowest.
class SlotReelSpinAnimationClassicFromHtml5 : public SlotReelRollAnimation {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;

  struct AnimationParams {  // in units and seconds
    float waitBeforeStart = 0;
    float terminalVelocity = 0;
    float acceleration = 0;
    float evenMovementDuration = 0;  // the least of a superFast reel; others may stop at once
    float initialJumpSpeed = 0;
    float plannedOvershoot = 0;  // by how much the reel goes too far
    float overshootRecoverDuration = 0;
    bool superFast = false;
    DESCRIBE(AnimationParams, (), waitBeforeStart, terminalVelocity, acceleration, evenMovementDuration,
             initialJumpSpeed, plannedOvershoot, overshootRecoverDuration, superFast)
  };
  AnimationParams animationParameters;
  DESCRIBE(SlotReelSpinAnimationClassicFromHtml5, (SlotReelRollAnimation), animationParameters)

 private:
  class Animation;
};

}  // namespace slot_machine

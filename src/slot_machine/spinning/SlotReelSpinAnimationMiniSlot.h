#pragma once

#include "SlotReelRollAnimation.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Ease.h"
#include "engine/sound/AudioClip.h"

namespace slot_machine {

// For small machines: the reel runs on to a whole row, straight on until it is near its target, and eases
// onto it.
class SlotReelSpinAnimationMiniSlot : public SlotReelRollAnimation {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;

  engine::Curve beginVelocity = engine::Curve::Linear();  // factor of the speed, by seconds
  engine::Vector2 direction{0, 1};                        // units a second
  float endDistance = 1;
  float endDuration = 1;
  engine::Ease endEase = engine::Ease::Linear;
  engine::Ref<engine::AudioClip> stopSound;
  DESCRIBE(SlotReelSpinAnimationMiniSlot, (SlotReelRollAnimation), beginVelocity, direction, endDistance,
           endDuration, endEase, stopSound)

 private:
  class Animation;
};

}  // namespace slot_machine

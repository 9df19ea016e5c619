#pragma once

#include "slot_machine/icons/SlotItemAbstractAnimation.h"
#include "slot_machine/reel_actions/FreezeIconsInSight.h"
#include "slot_machine/reels/AbstractSlotMachineReelsEventsListener.h"

namespace themes::aqua {

// The icons that will be held land with a jolt; on one reel the whole picture shakes.
class AquaIconStopAnimController : public slot_machine::AbstractSlotMachineReelsEventsListener {
 public:
  void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                  slot_machine::IReelWindowVisual& visual) override;

  engine::Ref<slot_machine::ExtraSpinActionFreezeIconsInSight> freezeIcons;
  engine::Ref<slot_machine::SlotItemAbstractAnimation> cameraShakeAnimation;
  int reelForCameraShake = 2;
  DESCRIBE(AquaIconStopAnimController, (AbstractSlotMachineReelsEventsListener), freezeIcons,
           cameraShakeAnimation, reelForCameraShake)
};

}  // namespace themes::aqua

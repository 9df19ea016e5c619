#pragma once

#include "slot_machine/icons/SlotItemAbstractAnimation.h"
#include "slot_machine/reel_actions/ExtraSpinActionFreezeIcons.h"
#include "slot_machine/reels/AbstractSlotMachineReelsEventsListener.h"

namespace themes::aqua {

// Pearls in bubbles, which stay in sight until they are let go.
class AquaFreezeIcons : public slot_machine::FreezeIcons {
 public:
  float hideTime = 0.35f;  // seconds in which the bubbles burst
  DESCRIBE(AquaFreezeIcons, (FreezeIcons), hideTime)

 protected:
  void OnShow(app::IReelItem& item, bool show) override;
  std::shared_ptr<app::IAction> CreateHideAction(app::IReelItem& item) override;
};

// Takes a moment for each spin that holds icons.
class AquaExtraSpinActionFreezeIcons : public slot_machine::ExtraSpinActionFreezeIcons {
 public:
  std::vector<app::ItemLocation> FindLocations(const app::ISlotMachineSpinParameters& spin) const;
  void ApplyState(const Info& info) override;

  float delayLength = 1;  // seconds
  DESCRIBE(AquaExtraSpinActionFreezeIcons, (ExtraSpinActionFreezeIcons), delayLength)

 protected:
  void AddAditionalActions(const Info& info, Context& context) override;
};

// The icons that will be held land with a jolt; on one reel the whole picture shakes.
class AquaIconStopAnimController : public slot_machine::AbstractSlotMachineReelsEventsListener {
 public:
  void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                  slot_machine::IReelWindowVisual& visual) override;

  engine::Ref<AquaExtraSpinActionFreezeIcons> freezeIcons;
  engine::Ref<slot_machine::SlotItemAbstractAnimation> cameraShakeAnimation;
  int reelForCameraShake = 2;
  DESCRIBE(AquaIconStopAnimController, (AbstractSlotMachineReelsEventsListener), freezeIcons,
           cameraShakeAnimation, reelForCameraShake)
};

}  // namespace themes::aqua

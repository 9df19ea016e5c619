#pragma once

#include "ExtraSpinActionFreezeIcons.h"

namespace slot_machine {

// Holds icons in plain sight until they are let go. Each that is a FreezableIcon shows it in its own way.
class FreezeIconsInSight : public FreezeIcons {
 public:
  float hideTime = 0.35f;  // seconds
  DESCRIBE(FreezeIconsInSight, (FreezeIcons), hideTime)

 protected:
  void OnShow(app::IReelItem& item, bool show) override;
  std::shared_ptr<app::IAction> CreateHideAction(app::IReelItem& item) override;
};

// Takes a moment for each spin that holds icons.
class ExtraSpinActionFreezeIconsInSight : public ExtraSpinActionFreezeIcons {
 public:
  std::vector<app::ItemLocation> FindLocations(const app::ISlotMachineSpinParameters& spin) const;
  void ApplyState(const Info& info) override;

  float delayLength = 1;  // seconds
  DESCRIBE(ExtraSpinActionFreezeIconsInSight, (ExtraSpinActionFreezeIcons), delayLength)

 protected:
  void AddAditionalActions(const Info& info, Context& context) override;
};

}  // namespace slot_machine

#pragma once

#include "engine/motion/Animator.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "slot_machine/reel_actions/ExtraSpinActionFreezeIcons.h"
#include "slot_machine/reel_actions/FreezeIconsInSight.h"

namespace themes::zeus {

// Holds wilds. Two of them that stand side by side have one frame together, and so no background of their
// own.
class ZeusPairFreezeIcons : public slot_machine::FreezeIconsInSight {
 public:
  void FreezePair(const Locations& pair);
  DESCRIBE(ZeusPairFreezeIcons, (FreezeIconsInSight))

 protected:
  void ProcessClone(app::IReelItem& clone, const Extra& extra) override;
};

// A pair of wilds, "zeus.pair" among the icons in "transformation.freeze", lets the reels spin again. Around
// it a frame opens for as long as that lasts, and the display counts down.
class ZeusExtraSpinActionFreezeIcons : public slot_machine::ExtraSpinActionFreezeIcons {
 public:
  bool TryParse(const Info& info, Context& context) override;
  bool OnStartRespin(const Info& info, Context& context) override;
  bool OnEndAllRespins(const Info& info, Context& context) override;
  void ApplyState(const Info& info) override;

  engine::Ref<slot_machine::SlotMachineUIAggregator> uI;
  engine::Ref<engine::Animator> doubleFrame;  // drawn from its left icon on
  DESCRIBE(ZeusExtraSpinActionFreezeIcons, (ExtraSpinActionFreezeIcons), uI, doubleFrame)

 protected:
  std::vector<app::ItemLocation> GetLocations(const framework::JsonObject& extra) const override;

 private:
  std::vector<app::ItemLocation> GetPair(const framework::JsonObject& extra) const;
  void FreezePair(const Info& info);
  void ShowFrame(const app::ISlotMachine& machine) const;
  void SetRespins(int count) const;

  std::optional<app::ItemLocation> _leftIconLocation;  // of the pair that is held
};

}  // namespace themes::zeus

#pragma once

#include "slot_machine/icons/BaseReelItem.h"

namespace slot_machine {

// A cell that a train runs over. It has rails of their own for each reel, and turns wild once the train has
// passed.
class CowboyRailItem : public SlotReelIconReelInfo {
 public:
  void SetReelNumber(int reelNumber) override;
  void ShowWild() { wildAnimation->SetActive(true); }
  bool IsWild() const { return wildAnimation->IsActive(); }

  std::vector<engine::Ref<engine::SceneObject>> rails;  // by reel
  engine::Ref<engine::SceneObject> wildAnimation;

  void OnEnable() override { wildAnimation->SetActive(false); }
  DESCRIBE(CowboyRailItem, (SlotReelIconReelInfo), rails, wildAnimation)
};

}  // namespace slot_machine

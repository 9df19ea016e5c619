#pragma once

#include "slot_machine/reel_actions/ReSpinAction.h"

namespace themes::jungle {

// In free spins a lemur drums, and icons turn into wilds from reel to reel: "jungle.mowgli".
class JungleFreeSpinsChange : public slot_machine::ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  int wildIconId = 9;
  int specialWildIconId = 11;  // moves first; none if negative
  float delayBeforeReplace = 0.3f;
  float reelDelay = 0.1f;  // that each further reel takes
  engine::Ref<engine::SceneObject> character;
  float characterAnimLength = 2;
  float wildIconShowAnimLength = 0.5f;  // all in seconds
  DESCRIBE(JungleFreeSpinsChange, (ReSpinAction), wildIconId, specialWildIconId, delayBeforeReplace,
           reelDelay, character, characterAnimLength, wildIconShowAnimLength)

 private:
  engine::Task<> Change(engine::Ref<app::ISlotMachine> machine, app::ItemLocation cell);
};

}  // namespace themes::jungle

#pragma once

#include "ClockIconPhase.h"
#include "slot_machine/celebrations/SlotEmotionsProvider.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::cowboy {

// Announces a duel.
class DuelTimeEmotion : public slot_machine::SlotEmotion {
 public:
  Action GetEmotion(Parameters parameters) override;

  engine::Ref<engine::SceneObject> duel;
  float time = 5;  // seconds
  engine::Ref<engine::AudioClip> sound;
  DESCRIBE(DuelTimeEmotion, (SlotEmotion), duel, time, sound)
};

// A respin is a duel: the three reels in the middle become one, with icons as large as nine cells.
class ReSpinCowboy3x3Icon : public slot_machine::ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  engine::Ref<slot_machine::SlotMachineReels> layoutWithBigIcon;
  // Of the large reel; and the small icons for which those at the same places stand.
  engine::Ref<slot_machine::SlotReel> reel, reelPrototype;
  engine::Ref<engine::SceneObject> tumbleweed;
  float tumbleweedDuration = 2;
  engine::Ref<slot_machine::AbstractSlotEmotionsProvider> emotions;  // or none
  float waitAfterEmotionStart = 0.2f;
  engine::Ref<ClockPhase> time;
  DESCRIBE(ReSpinCowboy3x3Icon, (ReSpinAction), layoutWithBigIcon, reel, reelPrototype, tumbleweed,
           tumbleweedDuration, emotions, waitAfterEmotionStart, time)

 private:
  engine::Task<> Fight(engine::Ref<slot_machine::SlotMachineDriver> machine, Respin respin);
  app::SlotMap Fold(const app::SlotMap& map) const;
};

}  // namespace themes::cowboy

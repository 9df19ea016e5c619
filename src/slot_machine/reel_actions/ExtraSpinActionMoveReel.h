#pragma once

#include "app/slot/ExtraSpinActionsParser.h"
#include "engine/motion/Ease.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/ReelThinner.h"

namespace slot_machine {

// Slides reels that have stopped by some rows, all at once:
//
//   "transformation.moveReel": [{"reel": 2, "offset": -1}]   rows down; below 0 up
class ExtraSpinActionMoveReel : public app::ExtraSpinActionsParser {
 public:
  float timeForMoveToOneStep = 0.5f;  // a row
  engine::Ease ease = engine::Ease::OutCubic;
  engine::Ref<engine::AudioClip> actionSound;
  engine::Ref<ReelThinner> reelThinner;  // of the icons that come into sight
  DESCRIBE(ExtraSpinActionMoveReel, (ExtraSpinActionsParser), timeForMoveToOneStep, ease, actionSound,
           reelThinner)

 protected:
  std::string ExtraFieldName() const override { return "transformation.moveReel"; }
  bool InARow() const override { return false; }
  std::shared_ptr<app::IAction> Parse(const framework::JsonObject& data, const app::SpinInfo& info) override;

 private:
  engine::Task<> MoveReel(engine::Ref<app::ISlotMachine> machine, int reel, int offset);
};

}  // namespace slot_machine

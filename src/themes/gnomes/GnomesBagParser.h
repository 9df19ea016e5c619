#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/AbstractSlotMachineReelsEventsListener.h"

namespace themes::gnomes {

// A bag on the reels bursts as the respin after it starts: it falls down its reel, and all that it passes
// turns into coins. "bags" tells where they are.
class GnomesBagParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnStartRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnEndAllRespins(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  // The topmost bag of each reel: it takes those below with it.
  static std::vector<app::ItemLocation> FindTopBags(const std::vector<app::ItemLocation>& bags);

  float animLength = 1;  // that a fall over the whole window takes; all in seconds
  float coinsCreateDelay = 0.1f;
  float coinsAppearAnimLength = 1;
  float waitBeforeBagFlyTime = 0.85f;
  float waitAndChangeOpenBagOnCoinsTime = 2;
  DESCRIBE(GnomesBagParser, (ExtraSpinActionsParserAbstract), animLength, coinsCreateDelay,
           coinsAppearAnimLength, waitBeforeBagFlyTime, waitAndChangeOpenBagOnCoinsTime)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  engine::Task<> Burst(Machine machine, app::ItemLocation bag);
  engine::Task<> Fall(Machine machine, app::ItemLocation bag, int rows);
  engine::Task<> ShowCoins(Machine machine, app::ItemLocation cell, double delay);

  std::vector<app::ItemLocation> _bags;
};

// A reel that brings a bag is heard.
class GnomesStopReelListener : public slot_machine::AbstractSlotMachineReelsEventsListener {
 public:
  void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                  slot_machine::IReelWindowVisual& visual) override;

  engine::Ref<engine::AudioClip> reelWithBagSound;
  DESCRIBE(GnomesStopReelListener, (AbstractSlotMachineReelsEventsListener), reelWithBagSound)
};

}  // namespace themes::gnomes

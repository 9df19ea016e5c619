#pragma once

#include "ISlotGameContext.h"

namespace slot_machine {

// The running game as its slots see it. Jackpots and duels join it with their features.
class SlotGameContext : public ISlotGameContext {
 public:
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override;
  void SetupQuest(std::shared_ptr<app::ISlotXQuest> quest) override;
  std::optional<std::string> LastPlayedSlot() const override;
  void FireFirstTutorialCompleteEvent() override;
};

}  // namespace slot_machine

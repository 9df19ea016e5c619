#pragma once

#include "ISlotGameContext.h"

namespace slot_machine {

// The running game as its slots see it. A feature that fails costs a slot what it would have added, not the
// slot itself.
class SlotGameContext : public ISlotGameContext {
 public:
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override;
  void SetupQuest(std::shared_ptr<app::ISlotXQuest> quest) override;
  void OnceQuestIsChosen(std::function<void()> goOn) override;
  std::optional<std::string> LastPlayedSlot() const override;
  void FireFirstTutorialCompleteEvent() override;
  void UpdateJackpotData(const framework::JsonObject& jackpot) override;
  std::shared_ptr<const app::IJackpotData> GetJackpot(const std::string& slot) const override;
  IJackpotEvent::Bets GetEventBets() const override;
  std::vector<std::shared_ptr<const app::IJackpotData>> GetEventJackpots(
      const std::string& slot) const override;
  std::vector<int> GetDuelBets(const std::string& slot) const override;
};

}  // namespace slot_machine

#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "IJackpotEvent.h"
#include "app/slot/ISlotXQuest.h"

namespace slot_machine {

// What the slot commands ask of the rest of the game. Where nothing is overridden, it has no quests, jackpots
// or events.
class ISlotGameContext {
 public:
  virtual ~ISlotGameContext() = default;

  // The quest that the player has chosen.
  virtual std::shared_ptr<app::ISlotXQuest> CurrentQuest() const { return nullptr; }
  virtual void SetupQuest(std::shared_ptr<app::ISlotXQuest>) {}
  // Goes on once that is settled: testers may choose one first.
  virtual void OnceQuestIsChosen(std::function<void()> goOn) { goOn(); }

  // The slot that was played last; empty for the player's first spin, nothing before the profile is known.
  virtual std::optional<std::string> LastPlayedSlot() const { return {}; }
  virtual void FireFirstTutorialCompleteEvent() {}

  // The jackpots that are won outside of events.
  virtual void UpdateJackpotData(const framework::JsonObject& /*jackpot*/) {}
  virtual std::shared_ptr<const app::IJackpotData> GetJackpot(const std::string& /*slot*/) const {
    return nullptr;
  }

  // The running jackpot event.
  virtual IJackpotEvent::Bets GetEventBets() const { return {}; }
  virtual std::vector<std::shared_ptr<const app::IJackpotData>> GetEventJackpots(
      const std::string& /*slot*/) const {
    return {};
  }

  // The bets of the duel that runs in the slot; empty without one.
  virtual std::vector<int> GetDuelBets(const std::string& /*slot*/) const { return {}; }
};

}  // namespace slot_machine

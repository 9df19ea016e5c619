#pragma once

#include <set>

#include "events/kit/TimedEvent.h"
#include "sibling/quest_map/SlotXMap.h"

namespace sibling::quest_map {

// A slot that is open to every level, the quest by which it is played, and what that brings.
struct OpenToAllXConfig : events::EventState {
  std::string slotId;
  bool wasSpin = false;
  SlotXMapInfo::Quest quest;
  int64_t rewardCoins = 0;
  int rewardUpgrades = 0;

  ui::Rewards Rewards() const;
  // Without a slot and a quest that this game knows there is no event.
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(OpenToAllXConfig, (EventState), slotId, wasSpin, rewardCoins, rewardUpgrades)
};

// Opens one slot to players of every level, by one quest after another.
class OpenToAllXPresenter : public events::EventOf<OpenToAllXConfig> {
 public:
  using EventOf::EventOf;
  // Also after the event, or when it has a new quest by now.
  bool IsQuestOfEvent(const app::ISlotXQuest& quest) const { return _quests.contains(quest.Id()); }
  const std::string& LastSlot() const { return _lastSlot; }

 protected:
  void OnStateReceived(const State& state) override;

 private:
  std::set<int> _quests;
  std::string _lastSlot;
};

}  // namespace sibling::quest_map

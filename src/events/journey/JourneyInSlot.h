#pragma once

#include "JourneyEvent.h"
#include "events/quests/SlotXQuestProcessor.h"
#include "lobby/loading/SceneLoader.h"

namespace events::journey {

// Out of spins: more of them are offered. Whoever doesn't buy them has lost the quest and goes back to the
// map, where it begins anew.
class JourneyQuestFailNotification : public quests::SlotXQuestFailNotification {
 public:
  DESCRIBE(JourneyQuestFailNotification, (SlotXQuestFailNotification))

 protected:
  std::string NotifId() const override { return "questFailedForEvent"; }
  engine::Task<> ProcessNotif(framework::JsonObject notification,
                              std::shared_ptr<app::ISlotXQuest> quest) override;

 private:
  engine::Task<bool> SellSpins(framework::JsonObject notification,
                               std::shared_ptr<const quests::SlotXQuest> quest) const;
};

// Lets the way out of a slot lead back to the journey's map, for as long as there is one. A player whose
// journey ends meanwhile is told, and goes to the lobby: their quest counts no more.
class ToJourneyMapButton : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(ToJourneyMapButton, (Component))

 private:
  void Aim();

  engine::Ref<lobby::SceneLoader> _way;
  std::string _lobby, _lobbyBundle;
  engine::Connection _change;
};

}  // namespace events::journey

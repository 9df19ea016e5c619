#pragma once

#include "events/kit/TimedEvent.h"
#include "events/quests/SlotXQuest.h"

namespace events::journey {

// A road with a quest in a slot at each of its stops, and a chest at its end.
struct JourneyEventsConfig : EventState {
  bool canClaim = false;  // the chest: the last quest is done
  int level = 0;          // the stop at which the player is, counted from 1
  std::vector<std::shared_ptr<const quests::SlotXQuest>> quests;  // of all stops
  ui::Rewards reward;                                             // in the chest
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(JourneyEventsConfig, (EventState), canClaim, level)

  const quests::SlotXQuest& Quest() const { return *quests[size_t(level) - 1]; }
  int ShownLevel() const { return canClaim ? level + 1 : level; }  // the chest is one further
};

class JourneyEvent : public EventOf<JourneyEventsConfig> {
 public:
  using EventOf::EventOf;

 protected:
  void OnStateReceived(const State& state) override;
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
};

inline JourneyEvent& TheEvent() { return app::PresenterOf<JourneyEvent>(); }

}  // namespace events::journey

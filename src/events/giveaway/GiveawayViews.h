#pragma once

#include "GiveawayEvent.h"
#include "events/kit/EventView.h"

namespace events::giveaway {

// What the texts of the raffle tell: how many win, and when.
std::string TextWithDates(const std::string& key, const GiveawayConfig& now);

// The drum of lots. The player throws one in for each task that they have done.
class GiveawayDrum : public engine::Component {
 public:
  void Show(const GiveawayConfig& now);

  std::vector<engine::Ref<engine::SceneObject>> ownLots;
  DESCRIBE(GiveawayDrum, (Component), ownLots)
};

// In the lobby: what can be won. Who has a lot in the drum sees that, and waits.
class GiveawayLobbyBanner : public EventViewOf<GiveawayEvent> {
 public:
  engine::Ref<engine::ITextView> moneyLabel, winnersLabel;
  engine::Ref<engine::SceneObject> completeStateController;
  DESCRIBE(GiveawayLobbyBanner, (EventViewOf), moneyLabel, winnersLabel, completeStateController)

 protected:
  void Update(const GiveawayConfig& now) override;
};

// In a slot: how far both tasks are.
class GiveawayInfoHintContentView : public EventHintPage {
 public:
  engine::Ref<MissionView> quest1View, quest2View;
  DESCRIBE(GiveawayInfoHintContentView, (EventHintPage), quest1View, quest2View)

 protected:
  void Refresh() override;
};

}  // namespace events::giveaway

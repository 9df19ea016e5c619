/*
 * Reads the offer of a slot that is open to every level and remembers which quests belonged to it.
 * An answer whose slot or quest the game doesn't know is turned into an event that is over
 * already. The presenter notes the quest and slot of each state, so that both can still be asked
 * about once the event has moved on or ended.
 */
#include "OpenToAllXPresenter.h"

#include "OpenToAllXWindow.h"
#include "app/slot_list/SlotGameSlotsInfo.h"

namespace sibling::quest_map {

using events::quests::SlotXQuest;

static const events::AddEvent<OpenToAllXPresenter> openToAll(app::PresenterInitializer::behindAll,
                                                             {.configuration = "eventOpenSlot.configuration",
                                                              .saysWhoAsks = false,
                                                              .bundle = "open_to_all_x",
                                                              .window = "OpenToAllXWindow",
                                                              .upperBanner = "X-HintContentViewOpenToAll",
                                                              .openWindow = OpenToAllXWindow::Open});

ui::Rewards OpenToAllXConfig::Rewards() const {
  return {{app::ResourceType::Coins, rewardCoins}, {app::ResourceType::WOFUp, rewardUpgrades}};
}

void OpenToAllXConfig::OnRead(const framework::JsonObject& reply) {
  // The single quest is wrapped in an array to go through the common parser, which leaves the list
  // empty for a missing quest or an unknown type.
  const auto quests = SlotXQuest::ParseArray(framework::JsonArray{reply.GetObject("quest")});
  if (quests.empty() || !app::SlotGameSlotsInfo::Current().GetInfo(slotId))
    endIn = 0;
  else
    quest = quests.front();
}

void OpenToAllXPresenter::OnStateReceived(const State& state) {
  if (state) {
    // Ids are only added: a quest played to its end still counts after a new one has taken its
    // place.
    _quests.insert(state->quest->Id());
    _lastSlot = state->slotId;
  }
  EventOf::OnStateReceived(state);
}

}  // namespace sibling::quest_map

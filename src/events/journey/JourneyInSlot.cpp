/*
 * Handles what a journey changes inside a slot: running out of spins, and the way out.
 * ProcessNotif first lets SellSpins offer more spins; after a purchase the quest goes on,
 * otherwise its failure is shown and the player leaves. Meanwhile ToJourneyMapButton points the
 * lobby button at the map or the lobby, and follows the event's changes to keep it right.
 */
#include "JourneyInSlot.h"

#include "BuySpinsWindow.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/FeaturePlace.h"

namespace events::journey {

using namespace engine;
using framework::Locale;
using quests::SlotXQuest;

REGISTER(JourneyQuestFailNotification)
REGISTER(ToJourneyMapButton)
static const ui::PartOfPlace inSlot("Quest", "journey/slot");

Task<bool> JourneyQuestFailNotification::SellSpins(framework::JsonObject notification,
                                                   std::shared_ptr<const SlotXQuest> quest) const {
  const std::string product = notification.GetString("productId");
  // An empty product or "0" means that there is nothing to sell, and counts as not bought.
  if (product.empty() || product == "0" || !TheEvent().Running()) co_return false;
  const BuySpinsOffer offer{.spinsCount = notification.GetInt("spins"),
                            .productId = product,
                            .quest = quest,
                            .showConfirm = notification.GetBoolean("showWarning")};
  co_await BuySpinsWindow::ShowAsync(offer);
  co_return *offer.isBought;
}

Task<> JourneyQuestFailNotification::ProcessNotif(framework::JsonObject notification,
                                                  std::shared_ptr<app::ISlotXQuest> quest) {
  const auto played = std::dynamic_pointer_cast<SlotXQuest>(quest);
  // Asked again after the wait, because the journey can end while the offer is open. A purchase
  // made too late therefore ends in the failure below.
  if (co_await SellSpins(notification, played) && TheEvent().Running()) {
    // An old state can't be relied on for the current quest, so the machine updates its
    // configuration instead of taking the quest from Now().
    if (TheEvent().IsOld())
      co_return slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene())
          ->UpdateConfiguration();
    played->ApplyQuest(TheEvent().Now().Quest());
    co_return co_await Panel().UpdateQuestData(-1);
  }
  co_await Run(Panel().ShowQuestFailed());
  if (TheEvent().Running()) slot_machine::BackButtonHandler::TryGoToLobby();  // else its end is told first
}

void ToJourneyMapButton::OnStart() {
  // The search doesn't stop at the first hit: of several tagged buttons with a loader, the last
  // one is used.
  for (const SceneObject* button : GetWorld().Root().FindTagged("LobbyButton"))
    if (const auto way = button->Get<lobby::SceneLoader>()) _way = way;
  if (!_way) return;
  // Kept before the first Aim() overwrites them, as they are needed again once the journey is
  // over.
  _lobby = _way->sceneName;
  _lobbyBundle = _way->bundleName;
  _change = TheEvent().OnChange.Connect([this] { Aim(); });
  Aim();
}

void ToJourneyMapButton::Aim() {
  const bool isRunning = TheEvent().Running();
  _way->sceneName = isRunning ? TheEvent().Now().name : _lobby;
  _way->bundleName = isRunning ? TheEvent().BundleName() : _lobbyBundle;
  // Stays empty while the journey runs, which also takes back a farewell set earlier.
  std::optional<quests::SlotXQuestProcessor::Farewell> farewell;
  if (!isRunning) farewell = {Locale::GetText("journey_over_title"), Locale::GetText("journey_over")};
  Owner().Scene()->Find<quests::SlotXQuestProcessor>()->SetFarewell(std::move(farewell));
}

}  // namespace events::journey

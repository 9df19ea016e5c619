/*
 * Tells on a card who has won a jackpot. Winners come from the jackpot manager by way of
 * jackpotsOnDisplay, and the player's own hits in free spins from the notification parser. Both
 * end up in the queue of JackpotPopupManager, whose OnUpdate fills the one card with the next of
 * them when the card is free and no blocker is active.
 */
#include "JackpotPopup.h"

#include <algorithm>

#include "app/jackpots/JackpotManager.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "slot_machine/bonus/IJackpotHintBlocker.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/hints/HintsManager.h"
#include "ui/texts/Number.h"

namespace events::jackpots {

using app::ServiceProvider::jackpotManager;
using framework::Locale;
using ui::Number;

REGISTER(JackpotPopup)
REGISTER(JackpotPopupManager)
REGISTER(JackpotNotificationParser)
static const ui::PartOfPlace inSlot("Slot", "jackpots/slot");

void JackpotPopup::SetData(const app::IJackpotData& jackpot) {
  // A jackpot without a winner throws here, so callers must pass one that has been won.
  const app::JackpotWinner& winner = jackpot.Winner().value();
  const auto person = winner.winnerData;
  if (slotIcon) slotIcon->ShowNamed("tiles/" + jackpot.SlotId() + "/poster");
  avatar->SetAddress(person ? person->avatar : "");
  winnerNameLabel->SetText(person ? person->name : Locale::GetText(defaultNameKey));
  rewardLabel->SetText(Number(winner.reward));
}

static bool IsHeldBack() {
  // One blocker is enough, such as the bet chooser while its panel can be seen.
  return std::ranges::any_of(engine::World::Current().Root().FindAll<slot_machine::IJackpotHintBlocker>(),
                             [](const auto& blocker) { return blocker->IsBlocking(); });
}

void JackpotPopupManager::OnUpdate() {
  // The queue is checked first, which spares the search through the whole scene while there is
  // nothing to show.
  if (_jackpotsToShow.empty() || ui::HintsManager::Current().Has(popup) || IsHeldBack()) return;
  const Jackpot next = std::move(_jackpotsToShow.front());
  _jackpotsToShow.pop_front();
  popup->SetData(*next);
  popup->Show();
}

// Outside of slots they wait for the next one.
static const struct : lobby::IDisplayFeatures {
  void ShowJackpots(ui::PopupManager&) const override {
    const auto slot = engine::World::Current().Root().Find<JackpotNotificationParser>();
    // Has to come before PopJackpotsToShow, which takes the jackpots from the manager: without a
    // slot there would be no queue to receive them.
    if (!slot) return;
    for (const Jackpot& jackpot : jackpotManager->PopJackpotsToShow()) slot->popups->ShowJackpot(jackpot);
  }
} jackpotsOnDisplay;

void JackpotNotificationParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> JackpotNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine> slotMachine) {
  ForEachNotifWithType(notifications, "jackpotConfiguration",
                       [](const framework::JsonObject& news) { jackpotManager->OnGetConfig(news); });
  ForEachNotifWithType(notifications, "jackpotHit", [&](const framework::JsonObject& hit) {
    const auto* player = app::User::UserData();
    if (!player || slotMachine->FreeSpinsLeft() <= 0) return;  // else it is celebrated
    // The player's own hit is wrapped as if it were another winner's, with a localized name and no
    // picture, so that the same card can show it.
    const auto own = std::make_shared<app::JackpotData>();
    own->slotId = slotMachine->Name();
    own->winner = {.userId = player->id,
                   .reward = hit.GetInt64("reward"),
                   .winnerData = {{.name = Locale::GetText("jackpot_you"), .avatar = ""}}};
    popups->ShowJackpot(own);
  });
  return nullptr;
}

}  // namespace events::jackpots

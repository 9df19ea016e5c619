/*
 * Fills the windows of the VIP room and carries out their buttons. The two that lead to the slot
 * share one Fill: it shows the jackpot they were opened with, follows JackpotManager from then on,
 * and closes the window when a new list of the player's slots lacks this one. The offer window
 * follows the purchases instead, and both of its ways out, BuyCoins and LowerBet, end by closing
 * it.
 */
#include "VipRoomWindows.h"

#include "VipRoomPresenter.h"
#include "app/jackpots/JackpotManager.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/shop/IPurchases.h"
#include "app/slot/SlotMachineExtension.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "ui/texts/Number.h"

namespace commerce {

using namespace app::SlotMachineExtension;

REGISTER_WINDOW(VipRoomAvailableWindow, VipRoomAvailableWindow::Show(1'000'000))
REGISTER_WINDOW(VipRoomPlayWindow, VipRoomPlayWindow::Show(1'000'000))
REGISTER_WINDOW(VipRoomNotEnoughForJackpotWindow,
                VipRoomNotEnoughForJackpotWindow::Show({"coins_2", nullptr}))

template <ui::WindowType type>
void VipRoomWindow<type>::Fill(const int64_t& jackpot) {
  moneyLabel->SetText(ui::Number(jackpot));
  app::JackpotManager& jackpots = *app::ServiceProvider::jackpotManager;
  // The amount passed in stays on the label until an update finds this slot; an update that
  // doesn't changes nothing.
  _connections += jackpots.OnUpdate.Connect([this, &jackpots] {
    if (const auto current = jackpots.GetInfo(VipRoomPresenter::SLOT_ID))
      moneyLabel->SetText(ui::Number(current->Amount()));
  });
  slotItem->ShowAlone(VipRoomPresenter::SLOT_ID);
  // The last list may be older than the room: only a new one tells that the server has taken the slot away.
  app::UserServices& user = *app::ServiceProvider::userServices;
  _connections += user.OnUserSlots.Connect([this](const app::UserSlots& slots) {
    if (!slots.GetSlotInfo(VipRoomPresenter::SLOT_ID)) this->Close();
  });
  // Asked for only after the connection above stands, so that the answer can't be missed.
  user.UpdateUserSlots();
}

template <ui::WindowType type>
void VipRoomWindow<type>::PlayVipSlot() {
  this->TrackAction("ButtonPush");
  slotItem->buttons->Press();
}

void VipRoomPlayWindow::OpenVipLobby() {
  TrackAction("ButtonPush");
  lobby::IDisplayFeatures::Leave(engine::IfAlive(&*sceneLoader, &lobby::SceneLoader::StartLoadScene));
}

void VipRoomNotEnoughForJackpotWindow::Fill(const VipRoomOffer&) {
  loading->SetActive(false);
  // The product may turn up or change while the window is open, so the offer is shown now and
  // again at each change of cards.
  _cards = app::IPurchases::Current().OnCardsChanged.Connect([this] { ShowOffer(); });
  ShowOffer();
}

void VipRoomNotEnoughForJackpotWindow::ShowOffer() {
  const app::BankCard* const card = app::IPurchases::Current().FindProduct(Opened().payment);
  offer->SetActive(card);
  if (!card) return;
  moneyLabel->SetText(ui::Number(card->coins));
  priceLabel->SetText(app::GetPriceString(*card));
}

engine::Task<> VipRoomNotEnoughForJackpotWindow::BuyCoins() {
  // Copied before the wait, so that the purchase doesn't depend on what Opened() holds by then.
  const std::string product = Opened().payment, name(engine::NameOf(type));
  loading->SetActive(true);
  TrackAction(product);
  co_await app::IPurchases::Current().Buy(product, name, name, true);
  Close();
}

void VipRoomNotEnoughForJackpotWindow::LowerBet() {
  TrackAction("click_lower_bet");
  // With 300 coins and possible bets of 100, 200, 500 and 1000, a bet of 1000 goes down to 500,
  // then to 200, and the spin starts there. IsMinBet ends the loop when even the smallest bet is
  // too dear. Without a machine the window just closes.
  if (const auto machine = Opened().slotMachine) {
    while (!IsMinBet(*machine) && app::User::Money() < GetBet(*machine)) machine->DecreaseBet();
    machine->Spin(false);
  }
  Close();
}

}  // namespace commerce

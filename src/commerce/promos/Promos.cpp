#include "Promos.h"

#include <algorithm>

#include "PromosWindow.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/connection/ServerConnectionAsync.h"
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "lobby/StartTurns.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/windows/WindowManager.h"

namespace commerce {

using namespace app;
using namespace engine;
using framework::JsonObject;

// An offer that can't be sold is left out, and the others stay.
void Promos::OnRead(const JsonObject& reply) {
  const framework::JsonArray offers = reply.GetArray("promos");
  if (!offers) return;
  for (const framework::Json& offer : offers) {
    World::Current().Guard([&] {
      const auto promo = offer.AsObject().ToObject<PromoData>();
      for (const BankCard& card : promo.purchases) IPurchases::Current().GetProduct(card.productId);
      promos.push_back(promo);
    });
  }
}

// The shop knows which offers can be sold and what they cost. At the start it is asked in the same moment.
Task<Promos> Promos::Ask(Ref<IServerConnection> connection, std::string command, std::string eventId) {
  const uint64_t askedAt = IPurchases::Current().Moment();
  const auto reply = co_await CallWithSessionAsync<JsonObject>(
      connection, command, JsonObject{{"event", eventId}}, [](const JsonObject& data) { return data; });
  co_await IPurchases::Current().WaitForAnswer();
  Promos found = reply.ToObject<Promos>();
  for (PromoData& promo : found.promos) promo.madeAt = askedAt;
  co_return found;
}

void SlotGamePromosInterface::GetPromos(const std::string& eventId, const std::string& extraData,
                                        std::function<void(bool)> onFinish,
                                        std::function<void(bool)> promoResult) {
  _tasks.Run(ShowPromo(eventId, extraData, std::move(onFinish), std::move(promoResult)));
}

// Who has never played is left in peace, except in Cobbleton.
static bool CanShowPromo() { return CurrentProject() == ProjectType::CobbletonSlots || User::HasSpun(); }

static bool IsAnotherOfferThere() {
  const auto isThere = [&windows = ui::WindowManager::Current()](ui::WindowType offer) {
    return windows.IsWindowOpened(offer) || windows.WillOpenWindow(offer);
  };
  return isThere(PromosWindow::type) || isThere(ui::WindowType::BuyVipStatusDiscountWindow) ||
         isThere(ui::WindowType::PigBonusWindow);
}

// In a slot an offer waits until the reels rest and other windows have closed, and for a moment more: a
// rematch may follow them, or thanks for a payment. False when it is given up: for another one, or for what
// is to be seen in the scene that comes after a window, such as a quest's reward.
static Task<bool> WaitForRest() {
  constexpr double moment = 2;
  const auto& windows = ui::WindowManager::Current();
  bool isWanted = true;
  double freeFrom = 0;
  const Connection leaving =
      Game::OnSceneLoadBegin().Connect([&](const std::string&) { isWanted &= freeFrom == 0; });
  co_await Until([&] {
    const double now = World::Current().Now().real;
    const auto slot = slot_machine::FindPlayedSlot();
    isWanted &= !IsAnotherOfferThere();
    if (slot && (windows.IsAnyWindowOpened() || windows.WillOpenAnyWindow())) freeFrom = now + moment;
    return !slot || (slot_machine::IsAtRest(slot) && windows.CanOpenWindows() && now >= freeFrom);
  });
  co_return isWanted;
}

Task<> SlotGamePromosInterface::ShowPromo(std::string eventId, std::string extraData,
                                          std::function<void(bool)> onFinish,
                                          std::function<void(bool)> promoResult) {
  const auto found = co_await FindPromos(eventId);
  bool isShown = found && !found->promos.empty() && CanShowPromo();
  if (isShown && eventId == "login")
    isShown = found->showWindow && co_await lobby::TakeTurnAtStart(lobby::StartGuest::Offer);
  if (eventId != "no_coins") isShown &= co_await WaitForRest();  // that one comes in place of a spin
  if (isShown) PromosWindow::Show({found->promos[0], eventId + "." + extraData, std::move(promoResult)});
  Fire(onFinish, isShown);
}

// None when the shop or the server doesn't answer in time.
Task<std::optional<Promos>> SlotGamePromosInterface::FindPromos(std::string eventId) {
  constexpr double patience = 5;
  co_await User::WaitForInitialization();
  co_await UntilOrAfter(patience, [this] { return IsInited(); });
  if (!IsInited()) co_return std::nullopt;
  try {
    co_return co_await Promos::Ask(_connection, "purchase.promos", eventId);
  } catch (const std::exception& error) {
    NetworkProblemByResponse::LogError(error.what());
  }
  co_return std::nullopt;
}

}  // namespace commerce

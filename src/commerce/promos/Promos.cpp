#include "Promos.h"

#include <algorithm>

#include "PromosWindow.h"
#include "app/connection/CommandReply.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/services/Projects.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "framework/log/Log.h"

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

void Promos::Ask(IServerConnection& connection, std::string_view command, const std::string& eventId,
                 OnPromos onSuccess, CommandReply::OnError onError) {
  CommandReply::Ask(connection, command, {{"event", eventId}}, CommandReply::Read<Promos>,
                    std::move(onSuccess), std::move(onError));
}

void SlotGamePromosInterface::GetPromos(const std::string& eventId, const std::string& extraData,
                                        std::function<void(bool)> onFinish,
                                        std::function<void(bool)> promoResult) {
  _tasks.Run(ShowPromo(eventId, extraData, std::move(onFinish), std::move(promoResult)));
}

// Who has never played is left in peace, except in the second product.
static bool CanShowPromo() {
  const SlotUserProfile* player = User::UserData();
  return CurrentProject() == ProjectType::CobbletonSlots || (player && player->exp != 0);
}

Task<> SlotGamePromosInterface::ShowPromo(std::string eventId, std::string extraData,
                                          std::function<void(bool)> onFinish,
                                          std::function<void(bool)> promoResult) {
  const auto found = co_await FindPromos(eventId);
  const bool isShown =
      found && !found->promos.empty() && CanShowPromo() && (eventId != "login" || found->showWindow);
  if (isShown) PromosWindow::Show({found->promos[0], eventId + "." + extraData, std::move(promoResult)});
  Fire(onFinish, isShown);
}

// None when the shop or the server doesn't answer in time.
Task<std::shared_ptr<const Promos>> SlotGamePromosInterface::FindPromos(std::string eventId) {
  constexpr double patience = 5;
  co_await User::WaitForInitialization();
  co_await UntilOrAfter(patience, [this] { return IsInited(); });
  if (!IsInited()) co_return nullptr;

  const Answer<std::shared_ptr<const Promos>> answer;
  Promos::Ask(*_connection, "purchase.promos", eventId, answer.Success(), answer.Failure());
  if (const auto promos = co_await answer) co_return *promos;
  NetworkProblemByResponse::LogError(answer.Error());
  co_return nullptr;
}

}  // namespace commerce

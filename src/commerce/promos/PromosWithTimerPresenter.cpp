#include "PromosWithTimerPresenter.h"

#include <algorithm>

#include "PromosWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/shop/IPurchases.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace app;

static constexpr auto promoName = "starter_promo";

static const PresenterInitializer promosWithTimerPresenter(8, [] {
  return std::make_shared<PromosWithTimerPresenter>(&*ServiceProvider::serverConnection);
});

// A payment may end long after its window has closed.
PromosWithTimerPresenter::PromosWithTimerPresenter(engine::Ref<IServerConnection> connection)
    : _connection(std::move(connection)) {
  const auto forget = [this](const SlotUserProfile&) { _bought.clear(); };  // another player may buy the same
  _connections += ServiceProvider::userServices->OnUserChanged.Connect(forget);
  _connections += ServiceProvider::userServices->OnUserInitialized.Connect(forget);
  const auto mark = [this](const std::string& productId) { MarkAsBought(productId); };
  _connections += IPurchases::Current().OnPurchaseSuccess.Connect(mark);
  _connections += IPurchases::Current().OnPurchaseRestored.Connect(mark);
}

void PromosWithTimerPresenter::MarkAsBought(const std::string& productId) {
  if (!GetState()) return;
  for (const PromoData& promo : *GetState())
    if (std::ranges::count(promo.purchases, productId, &BankCard::productId) > 0) _bought.insert(promo.id);
}

bool PromosWithTimerPresenter::HasPromo() const {
  return GetState() && std::ranges::any_of(*GetState(), [this](const PromoData& promo) {
           return promo.endIn && promo.endIn->Left() > 0 && !WasBought(promo.id);
         });
}

static constexpr double remindTime = 300;

bool PromosWithTimerPresenter::EndsSoon(const PromoData& promo) const {
  return _longOnes.contains(promo.id) && promo.endIn && promo.endIn->Left() > 0 &&
         promo.endIn->Left() <= remindTime - 1;
}

void PromosWithTimerPresenter::OpenPromo(int id) {
  if (!GetState()) return framework::Log::Error("[PromosWithTimerPresenter]No Promos");
  const auto promo = std::ranges::find(*GetState(), id, &PromoData::id);
  if (promo == GetState()->end())
    return framework::Log::Error("[PromosWithTimerPresenter]No Promo with id:" + std::to_string(id));
  PromosWindow::Show({*promo, promoName, nullptr});
}

void PromosWithTimerPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _asking = _tasks.Run(Ask(std::move(onSuccess), std::move(onError)));
}

engine::Task<> PromosWithTimerPresenter::Ask(OnConfig onSuccess, OnFailure onError) {
  std::string trouble;
  try {
    const Promos found = co_await Promos::Ask(_connection, "purchase.promosTimer", promoName);
    co_return onSuccess(std::make_shared<const std::vector<PromoData>>(found.promos));
  } catch (const std::exception& error) {
    trouble = error.what();
  }
  onError(trouble);
}

// What is no longer offered may be bought again when it comes back.
void PromosWithTimerPresenter::OnStateReceived(const State& state) {
  const auto isOver = [&](int id) {
    return !state || std::ranges::find(*state, id, &PromoData::id) == state->end();
  };
  std::erase_if(_bought, isOver);
  std::erase_if(_longOnes, isOver);
  if (!state) return;
  for (const PromoData& promo : *state)
    if (promo.endIn && promo.endIn->Seconds() > remindTime) _longOnes.insert(promo.id);
}

}  // namespace commerce

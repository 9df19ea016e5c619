#include "PromosWithTimerPresenter.h"

#include <algorithm>

#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "ui/promos/PromosWindow.h"

namespace commerce {

using namespace app;

static constexpr auto promoName = "starter_promo";

static const PresenterInitializer promosWithTimerPresenter(8, [] {
  return std::make_shared<PromosWithTimerPresenter>(&*ServiceProvider::serverConnection);
});

// Another player may buy the same.
PromosWithTimerPresenter::PromosWithTimerPresenter(engine::Ref<IServerConnection> connection)
    : _connection(std::move(connection)),
      _userChange(
          ServiceProvider::userServices->OnUserChanged.Connect([this](const auto&) { _bought.clear(); })) {}

bool PromosWithTimerPresenter::HasPromo() const {
  return GetState() && std::ranges::any_of(*GetState(), [this](const ui::PromoData& promo) {
           return promo.endIn && promo.endIn->Left() > 0 && !WasBought(promo.id);
         });
}

void PromosWithTimerPresenter::OpenPromo(int id, std::function<void(bool)> onPromoResult) {
  if (!GetState()) return framework::Log::Error("[PromosWithTimerPresenter]No Promos");
  const auto promo = std::ranges::find(*GetState(), id, &ui::PromoData::id);
  if (promo == GetState()->end())
    return framework::Log::Error("[PromosWithTimerPresenter]No Promo with id:" + std::to_string(id));
  const auto onResult = engine::IfAlive(this, [=, this](bool wasBought) {
    if (wasBought) _bought.insert(id);
    engine::Fire(onPromoResult, wasBought);
  });
  ui::PromosWindow::Show({*promo, promoName, onResult});
}

void PromosWithTimerPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _inProgress = true;
  Promos::Ask(
      *_connection, "purchase.promosTimer", promoName,
      [=, this](const std::shared_ptr<const Promos>& promos) {
        _inProgress = false;
        onSuccess(std::make_shared<const std::vector<ui::PromoData>>(promos->promos));
      },
      [=, this](const std::string& error) {
        _inProgress = false;
        onError(error);
      });
}

// What is no longer offered may be bought again when it comes back.
void PromosWithTimerPresenter::OnStateReceived(const State& state) {
  std::erase_if(_bought, [&](int id) {
    return !state || std::ranges::find(*state, id, &ui::PromoData::id) == state->end();
  });
}

}  // namespace commerce

/*
 * Fetches the offers, judges which are still to be had or about to end, and opens their window by
 * id. Each state that arrives also updates _longOnes, which EndsSoon() relies on.
 */
#include "PromosWithTimerPresenter.h"

#include <algorithm>

#include "PromosWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace app;

static constexpr auto promoName = "starter_promo";

static const PresenterInitializer promosWithTimerPresenter(8, [] {
  return std::make_shared<PromosWithTimerPresenter>(&*ServiceProvider::serverConnection);
});

bool PromosWithTimerPresenter::HasPromo() const {
  return GetState() && std::ranges::any_of(*GetState(), [](const PromoData& promo) {
           return promo.endIn && promo.endIn->Left() > 0 && !promo.IsOver();
         });
}

static constexpr double remindTime = 300;

// The offer must have come with more than 300 seconds and now have 299 or less. One that is first
// seen with 200 doesn't get into _longOnes, so it doesn't count as ending soon.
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
  // onSuccess runs inside the try, so a standard exception from it ends in onError too.
  try {
    const Promos found = co_await Promos::Ask(_connection, "purchase.promosTimer", promoName);
    co_return onSuccess(std::make_shared<const std::vector<PromoData>>(found.promos));
  } catch (const std::exception& error) {
    trouble = error.what();
  }
  onError(trouble);
}

void PromosWithTimerPresenter::OnStateReceived(const State& state) {
  const auto isOver = [&](int id) {
    return !state || std::ranges::find(*state, id, &PromoData::id) == state->end();
  };
  // Ids stay while their offer does: one first seen with 600 seconds remains a long one when a
  // later state says 200. A null state forgets them all.
  std::erase_if(_longOnes, isOver);
  if (!state) return;
  for (const PromoData& promo : *state)
    if (promo.endIn && promo.endIn->Seconds() > remindTime) _longOnes.insert(promo.id);
}

}  // namespace commerce

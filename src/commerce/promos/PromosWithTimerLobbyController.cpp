/*
 * Waits for the shop, then turns each state of the presenter into a lobby button and windows that
 * wait for their turn. Both the button and a waiting window keep just an offer's id and go back to
 * the presenter when it is time to open, so they act on the state of that moment.
 */
#include "PromosWithTimerLobbyController.h"

#include <algorithm>

#include "app/features/FeatureManagersContainer.h"
#include "engine/Scalar.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/log/Log.h"
#include "lobby/LobbyEventButtons.h"
#include "lobby/StartTurns.h"
#include "ui/FeaturePlace.h"

namespace commerce {

using namespace engine;
using framework::AssetBundleSceneManager;
using lobby::LobbyEventButtonsViewController;

REGISTER(PromosWithTimerLobbyController)
REGISTER(PromosWithTimerLobbyBtn)
static const ui::PartOfPlace inLobby("LobbyOffers", "promo/lobby");

static constexpr auto buttonId = "PromoWithTimer";

Task<> PromosWithTimerLobbyController::Begin() {
  const auto isShopOpen = [] { return app::IPurchases::Current().IsInitialized(); };
  // Noted before the wait, since afterwards the shop is open in any case.
  const bool isShopLate = !isShopOpen();
  co_await Until(isShopOpen);
  _presenter = &app::PresenterOf<PromosWithTimerPresenter>();
  // Connected before RequestConfig(), so that its answer can't slip by.
  _update = _presenter->OnStateChanged.Connect([this](const auto&) { OnPromoUpdate(); });
  if (isShopLate) _presenter->RequestConfig();  // offers that the shop didn't know yet were left out
  // A state that is already there is shown without an event; while a request runs, that is left to
  // OnStateChanged.
  if (_presenter->GetState() && !_presenter->InProgress()) OnPromoUpdate();
}

void PromosWithTimerLobbyController::OnPromoUpdate() {
  if (!_presenter->GetState()) return;
  for (const PromoData& promo : *_presenter->GetState()) {
    LoadButton(promo);
    if (!promo.IsOver()) Run(OpenAtStart(promo.id));
  }
}

// It may have been bought meanwhile.
Task<> PromosWithTimerLobbyController::OpenAtStart(int id) {
  if (!co_await lobby::TakeTurnAtStart(lobby::StartGuest::Offer)) co_return;
  const auto& promos = _presenter->GetState();
  const auto isThere = [id](const PromoData& promo) { return promo.id == id && !promo.IsOver(); };
  if (promos && std::ranges::any_of(*promos, isThere)) _presenter->OpenPromo(id);
}

// All offers share one button, which is the last one's.
void PromosWithTimerLobbyController::LoadButton(const PromoData& promo) {
  // Summer, for example, gives the template SummerButton in the bundle promos/summerbutton.
  const std::string button = promo.graphics + "Button", bundle = "promos/" + LowerCase(button);
  const auto manager = AssetBundleSceneManager::AssetBundleManager();
  if (!framework::AssetBundleManagerExtension::GetBundle(manager, bundle))
    return framework::Log::Error("Bundle for promo " + promo.graphics + " is not found.");
  // Captures a copy of the promo, because loading may end after the state that it belongs to is
  // gone.
  const auto show = [this, promo](const PromosWithTimerLobbyBtn& model) {
    auto& strip = *Owner().FindAbove<LobbyEventButtonsViewController>();
    strip.HideEventBtn(buttonId);
    strip.ShowEventBtn(buttonId, model.Owner()).Get<PromosWithTimerLobbyBtn>()->ShowData(_presenter, promo);
    // The earlier button's watcher is stopped, so that one task at most waits to hide the shared
    // button.
    _hiding.Stop();
    _hiding = Run(HideButtonInTheEnd());
  };
  framework::AssetBundleRef<PromosWithTimerLobbyBtn>(bundle, button)
      .LoadAsset(manager, &Owner(), IfAlive(this, show));
}

Task<> PromosWithTimerLobbyController::HideButtonInTheEnd() {
  // HasPromo() looks at all offers, so the button stays while any with a countdown can be bought,
  // not only its own.
  co_await Until([this] { return !_presenter->HasPromo(); });
  Owner().FindAbove<LobbyEventButtonsViewController>()->HideEventBtn(buttonId);
}

void PromosWithTimerLobbyBtn::ShowData(Ref<PromosWithTimerPresenter> presenter, const PromoData& promo) {
  _presenter = std::move(presenter);
  _promoId = promo.id;
  timer->StartTimer(promo.endIn);
}

void PromosWithTimerLobbyBtn::OpenPromo() { _presenter->OpenPromo(_promoId); }

}  // namespace commerce

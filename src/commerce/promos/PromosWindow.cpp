/*
 * Shows one offer and tells its opener whether something in it was bought. ShowPromo() subscribes
 * to the shop and loads a view, ShowView() fills it, and BuyItem() starts a payment whose outcome
 * comes back through the shop's signals to Finish(). Ways out meet in OnClosed(), which answers
 * for an opener who hasn't heard yet and drops the view and subscriptions.
 */
#include "PromosWindow.h"

#include <utility>

#include "PromosUIBundlesConfig.h"
#include "app/shop/IPurchases.h"
#include "engine/Scalar.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;
using framework::AssetBundleSceneManager;

static PromoData TrialPromo() {
  PromoData promo;
  // Three purchases, because the common views exist for one or three.
  promo.purchases = {{{.productId = "coins_1", .price = 1.99f, .hasCashback = true}, 30000, 20000, 50},
                     {{.productId = "coins_2", .price = 4.99f}, 100000, 50000, 100},
                     {{.productId = "coins_3", .price = 9.99f}, 300000, 100000, 200}};
  promo.endIn = app::Countdown(7200);
  return promo;
}
REGISTER_WINDOW(PromosWindow, PromosWindow::Show({TrialPromo(), "trial", nullptr}))

void BasePromosWindow::ShowPromo(const PromosWindowInfo& info) {
  _opened = info;
  _isOpenerWaiting = true;
  // An item may have been bought between the question to the server and this opening. The opener
  // then hears true and no view is loaded.
  if (info.promo.IsOver()) return Finish(true);
  auto& shop = app::IPurchases::Current();
  _purchases += shop.OnPurchaseSuccess.Connect([this](const auto&) {
    // The whole offer is checked, not _paidProduct, so a purchase made elsewhere in the game ends
    // it too.
    if (_opened.promo.IsOver()) Finish(true);
  });
  _purchases += shop.OnPurchaseFailed.Connect([this](const std::string& productId) {
    // Failures of products that weren't paid for here don't concern this window.
    if (productId == _paidProduct) Finish(false);
  });
  if (const auto hint = Owner().Find<CashbackHintInWindowsController>(SceneObject::Among::All))
    hint->SetPurchases(info.promo.purchases);
  const std::string view = ChooseView();
  // Closing without a view still answers the opener, with false, through OnClosed().
  if (view.empty()) return Close();
  loadingAnimation->SetActive(true);
  _viewPlace = &viewRoot->AddChild("View");
  framework::AssetBundleRef<PromosWindowBaseView>(Folder() + view, view)
      .LoadAsset(AssetBundleSceneManager::AssetBundleManager(), _viewPlace,
                 IfAlive(this, &BasePromosWindow::ShowView), IfAlive(this, &BaseWindow::Close));
  Run(CloseUnlessLoaded());
}

// Offers come by themselves, so nobody misses one that doesn't.
Task<> BasePromosWindow::CloseUnlessLoaded() {
  constexpr double patience = 10;
  co_await Seconds(patience);
  if (!_currentView) Close();
}

std::string BasePromosWindow::ChooseView() const {
  const auto exists = [this](const std::string& view) {
    const auto manager = AssetBundleSceneManager::AssetBundleManager();
    return bool(framework::AssetBundleManagerExtension::GetBundle(manager, Folder() + view));
  };
  const PromoData& promo = _opened.promo;
  const std::string own = LowerCase(promo.graphics);
  // Graphics "Summer" looks for the bundle "summer" in the window's folder. Empty and "0" both
  // mean that the offer has no look of its own.
  if (!own.empty() && own != "0" && exists(own)) return own;
  // The common views serve only the promos folder; windows with another folder need the offer's
  // own look.
  if (Folder() != promos) {
    framework::Log::Error("There is no look for the offer " + Folder() + own);
    return {};
  }

  const auto config = GetWorld().assets.Find<PromosUIBundlesConfig>("PromosUIBundlesConfig");
  const size_t count = promo.purchases.size();
  // This limit holds only for the common views: two purchases are fine with a look of their own,
  // but throw here.
  if (count != 1 && count != 3)
    throw framework::ArgumentError("Current purchases count is not supported. Purchases count:" +
                                   std::to_string(count));
  const std::string& common = count == 1 ? config->defaultOneSlotView : config->defaultThreeSlotView;
  if (exists(common)) return common;
  framework::Log::Error("[PromosWindow]InstantiateView no bundle for promo " + common);
  return {};
}

void BasePromosWindow::ShowView(const PromosWindowBaseView& prefab) {
  _currentView = &SceneObject::Clone(prefab, *_viewPlace);
  _currentView->Owner().SetActive(true);
  _currentView->Init(IfAlive(this, &BaseWindow::Close), IfAlive(this, &BasePromosWindow::BuyItem));
  // The view gets its callbacks before its data.
  _currentView->ShowData(_opened.promo);
  TrackAction("loaded");
  loadingAnimation->SetActive(false);
}

void BasePromosWindow::BuyItem(const std::string& productId) {
  auto& purchases = app::IPurchases::Current();
  if (!purchases.IsInitialized()) {
    TrackAction("buyFail:" + productId);
    // The opener needn't wait any longer, but the window stays open. A later purchase here won't
    // tell it again.
    return Tell(false);
  }
  TrackAction("buy:" + productId);
  // This is set before the payment starts, so that a failure raised at once is still recognised as
  // this window's.
  _paidProduct = productId;
  // With the view hidden, nothing in it can be tapped while the payment runs.
  _currentView->Owner().SetActive(false);
  loadingAnimation->SetActive(true);
  purchases.MakePurchase(productId, "promo." + _opened.eventId, "PromosWindow", true);
}

void BasePromosWindow::Finish(bool isBought) {
  // The result has to be told before Close(), or the false from OnClosed() would reach the opener
  // first.
  Tell(isBought);
  loadingAnimation->SetActive(false);
  Close();
}

// The opener hears of the end once, however the window goes.
void BasePromosWindow::Tell(bool isBought) {
  // The flag falls before the callback runs, so a callback that closes the window can't cause a
  // second answer.
  if (std::exchange(_isOpenerWaiting, false)) Fire(_opened.onPromoResult, isBought);
}

void BasePromosWindow::CancelPromo() {
  TrackAction("cancel");
  Tell(false);
  Close();
}

void BasePromosWindow::OnClosed() {
  // After Finish() or CancelPromo() this does nothing; it counts when the window closes in another
  // way, such as by the view's own close callback.
  Tell(false);
  _purchases.Clear();
  _paidProduct.clear();
  if (_viewPlace) _viewPlace->Destroy();
  _viewPlace = nullptr;
  // The view lived under _viewPlace, so the pointer is cleared with it; CloseUnlessLoaded() takes
  // a null one as not loaded.
  _currentView = nullptr;
  loadingAnimation->SetActive(false);
}

}  // namespace commerce

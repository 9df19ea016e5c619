#include "VipStatusPresenter.h"

#include "BuyVipStatusWindow.h"
#include "VipStatusWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/IPurchases.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/platform/Preferences.h"

namespace commerce {

using app::ServiceProvider::featureManagersContainer;

static const app::PresenterInitializer vipStatusPresenter(15, [] {
  return std::make_shared<VipStatusPresenter>(
      std::make_shared<GetVipStatusConfigCommand>(*app::ServiceProvider::serverConnection));
});

VipStatusPresenter& VipStatusPresenter::Current() {
  return *featureManagersContainer->Get<VipStatusPresenter>();
}

// Any purchase may bring VIP time.
VipStatusPresenter::VipStatusPresenter(std::shared_ptr<IVipStatusFeature> feature)
    : _feature(std::move(feature)) {
  _purchases = app::IPurchases::Current().OnProcessExtra.Connect([this](const auto&) { RequestConfig(); });
}

void VipStatusPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _feature->GetVipStatusConfig(std::move(onSuccess), std::move(onError));
}

void VipStatusPresenter::TakeReward(OnConfig onSuccess, OnFailure onError) {
  const auto onClaim = engine::IfAlive(this, [=, this](const State& state) {
    SetState(state);
    engine::Fire(onSuccess, state);
  });
  const auto onFailure = engine::IfAlive(this, [=, this](const std::string& error) {
    ProcessError(error);
    engine::Fire(onError, error);
    RequestConfig();  // only the answer may have been lost
    if (auto* user = app::ServiceProvider::userServices.Find()) user->RefreshUserData();
  });
  _feature->TakeVipBonus(onClaim, onFailure);
}

void VipStatusPresenter::OnStateReceived(const State& state) {
  if (!state || (!IsVip() && state->bonusCanClaim)) return;
  engine::Preferences::SetInteger(VIP_STATUS_PLAYER_PREFS, IsVip());
  engine::Preferences::Save();
}

void VipStatusPresenter::OpenWindow(std::function<void()> onBought) {
  if (!GetState()) {  // the first answer has failed
    const auto open = engine::IfAlive(this, [=, this](const State& state) {
      if (state) OpenWindow(onBought);
    });
    return RequestConfig(open, [](const std::string& error) {
      app::IRewardsUI::Current().ShowMessage(app::CommandReply::Explain(error));
    });
  }
  if (IsVip() || IsBonusReady()) return VipStatusWindow::Show();
  const auto onClose = engine::IfAlive(this, [=, this] {
    if (!IsVip()) return;
    VipStatusWindow::Show();
    engine::Fire(onBought);
  });
  if (GetState()->PromoTimeLeft() > 0)
    BuyVipStatusDiscountWindow::Show({}, onClose);
  else
    BuyVipStatusWindow::Show({}, onClose);
}

}  // namespace commerce

#include "VipStatusPresenter.h"

#include "BuyVipStatusWindow.h"
#include "VipStatusWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/shop/IPurchases.h"
#include "engine/Answer.h"
#include "engine/platform/Preferences.h"
#include "framework/texts/Locale.h"
#include "ui/windows/MessageBox.h"

namespace commerce {

static const app::PresenterInitializer vipStatusPresenter(15, [] {
  return std::make_shared<VipStatusPresenter>(
      std::make_shared<GetVipStatusConfigCommand>(*app::ServiceProvider::serverConnection));
});

VipStatusPresenter& VipStatusPresenter::Current() { return app::PresenterOf<VipStatusPresenter>(); }

// Any purchase may bring VIP time.
VipStatusPresenter::VipStatusPresenter(std::shared_ptr<IVipStatusFeature> feature)
    : _feature(std::move(feature)) {
  _purchases = app::IPurchases::Current().OnProcessExtra.Connect([this](const auto&) {
    _asking.Stop();
    _asking = _tasks.Run(AskUntilAnswered());
  });
}

engine::Task<> VipStatusPresenter::AskUntilAnswered() {
  constexpr double secondsToNextTry = 3;
  while (true) {
    const engine::Answer<State> answer;
    RequestConfig(answer.Success(), answer.Failure());
    if (co_await answer) co_return;
    co_await engine::Seconds(secondsToNextTry);
  }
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
  using framework::Locale;
  if (_asking.IsRunning())  // nobody is to pay twice
    return ui::MessageBox::Show({Locale::GetText("purchase_late_title"),
                                 Locale::GetText("purchase_late_text"),
                                 {Locale::GetText("ok")},
                                 nullptr,
                                 true});
  if (!GetState()) {  // the first answer has failed
    const auto open = engine::IfAlive(this, [=, this](const State& state) {
      if (state) OpenWindow(onBought);
    });
    return RequestConfig(open, [](const std::string& error) {
      app::IRewardsUI::Current().ShowMessage(app::CommandReply::Explain(error));
    });
  }
  if (IsVip() || IsBonusReady()) return VipStatusWindow::Show();
  const auto onClose = engine::IfAlive(this, [=, this] { ShowIfBought(onBought); });
  if (GetState()->PromoTimeLeft() > 0)
    BuyVipStatusDiscountWindow::Show({}, onClose);
  else
    BuyVipStatusWindow::Show({}, onClose);
}

void VipStatusPresenter::ShowIfBought(std::function<void()> onBought) {
  _tasks.Run(ShowOnceKnown(std::move(onBought)));
}
engine::Task<> VipStatusPresenter::ShowOnceKnown(std::function<void()> onBought) {
  co_await _asking;
  if (!IsVip()) co_return;
  VipStatusWindow::Show();
  engine::Fire(onBought);
}

}  // namespace commerce

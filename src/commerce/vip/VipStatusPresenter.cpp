/*
 * Keeps the player's VIP state up to date and picks the window that fits it. A received state
 * starts a wait for its next end, tells the VIP room when the status has changed, and is noted in
 * the preferences. Opening a window is a task that first makes sure the state isn't old and then
 * chooses between the status window and two offers. When an offer closes, another task waits for a
 * fresh state and for resting reels before it shows what was bought.
 */
#include "VipStatusPresenter.h"

#include "BuyVipStatusWindow.h"
#include "VipStatusWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/Game.h"
#include "engine/UntilOrAfter.h"
#include "engine/platform/Preferences.h"
#include "framework/texts/Locale.h"
#include "lobby/vip/IVipRoom.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/windows/MessageBox.h"

namespace commerce {

static const app::PresenterInitializer vipStatusPresenter(15, [] {
  return std::make_shared<VipStatusPresenter>(
      std::make_shared<GetVipStatusConfigCommand>(*app::ServiceProvider::serverConnection));
});

// Whoever goes on to another scene has given up the window that was to open.
VipStatusPresenter::VipStatusPresenter(std::shared_ptr<IVipStatusFeature> feature)
    : _feature(std::move(feature)),
      _leaving(app::Game::OnSceneLoadBegin().Connect([this](const auto&) { _opening.Stop(); })) {}

VipStatusPresenter& VipStatusPresenter::Current() { return app::PresenterOf<VipStatusPresenter>(); }

void VipStatusPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _feature->GetVipStatusConfig(std::move(onSuccess), std::move(onError));
}

void VipStatusPresenter::TakeReward(OnConfig onSuccess, OnFailure onError) {
  const auto onClaim = engine::IfAlive(this, [=, this](const State& state) {
    // Set before the caller is told, so that the caller finds the state after the claim in the
    // presenter too.
    SetState(state);
    engine::Fire(onSuccess, state);
  });
  const auto onFailure = engine::IfAlive(this, [=, this](const std::string& error) {
    ProcessError(error);
    // Until the request below is answered, nobody should rely on a state that may still promise a
    // bonus already paid.
    MarkAsOld();
    engine::Fire(onError, error);
    RequestConfig();  // only the answer may have been lost
    if (auto* user = app::ServiceProvider::userServices.Find()) user->RefreshUserData();
  });
  _feature->TakeVipBonus(onClaim, onFailure);
}

// The wait for the bonus, or the status itself. The answer begins the next one.
engine::Task<> VipStatusPresenter::AskWhenSomethingEnds(State state) {
  const auto isRunning = [](const app::Countdown& time) { return time.Left() > 0; };
  // Only countdowns that run now are waited for. With the bonus at 0 and the status at 1000
  // seconds, a check of both would end at once, and each answer would lead straight to the next
  // request.
  const bool waitsForBonus = isRunning(state->bonusTimeLeft), isVip = isRunning(state->vipTimeLeft);
  if (!waitsForBonus && !isVip) co_return;
  co_await engine::Until([&] {
    return (waitsForBonus && !isRunning(state->bonusTimeLeft)) || (isVip && !isRunning(state->vipTimeLeft));
  });
  RequestConfig();
}

void VipStatusPresenter::OnStateReceived(const State& state) {
  _waiting.Stop();
  if (state) _waiting = _tasks.Run(AskWhenSomethingEnds(state));
  const auto* const room = app::FindPresenter<lobby::IVipRoom>();
  // The exchange stands first, so _wasVip follows the state even where there is no room to tell.
  if (std::exchange(_wasVip, IsVip()) != IsVip() && room)
    engine::World::Current().Raise(room->OnAvailabilityChanged);
  // When the status is over but its bonus still waits, the stored value stays as it was, and turns
  // to 0 only after the claim.
  if (!state || (!IsVip() && state->bonusCanClaim)) return;
  engine::Preferences::SetInteger(VIP_STATUS_PLAYER_PREFS, IsVip());
  engine::Preferences::Save();
}

void VipStatusPresenter::OpenWindow(std::function<void()> onBought) {
  if (GetState()) {
    // A second call while the first still waits is dropped, together with its onBought.
    if (!_opening.IsRunning()) _opening = _tasks.Run(OpenOnceKnown(std::move(onBought)));
    return;
  }
  // The first answer has failed.
  const auto open = engine::IfAlive(this, [=, this](const State& state) {
    if (state) OpenWindow(onBought);
  });
  RequestConfig(open, [](const std::string& error) {
    app::IRewardsUI::Current().ShowMessage(app::CommandReply::Explain(error));
  });
}

// Any purchase may have brought VIP time, and nobody is to pay twice.
engine::Task<> VipStatusPresenter::OpenOnceKnown(std::function<void()> onBought) {
  using framework::Locale;
  constexpr double aMoment = 3;
  if (IsOld()) RequestConfig();  // in a slot no scene does
  co_await engine::UntilOrAfter(aMoment, [this] { return !IsOld(); });
  if (IsOld())
    co_return ui::MessageBox::Show(
        {Locale::GetText("just_a_moment_title"), Locale::GetText("just_a_moment"), {Locale::GetText("ok")}});
  if (IsVip() || IsBonusReady()) co_return VipStatusWindow::Show();
  // This runs however the offer was closed; ShowOnceKnown finds out whether anything was bought.
  const auto onClose = engine::IfAlive(this, [=, this] { ShowIfBought(onBought); });
  if (GetState()->PromoTimeLeft() > 0)
    BuyVipStatusDiscountWindow::Show({}, onClose);
  else
    BuyVipStatusWindow::Show({}, onClose);
}

void VipStatusPresenter::ShowIfBought(std::function<void()> onBought) {
  // Kept apart from _opening, so that a change of scene doesn't stop it.
  _tasks.Run(ShowOnceKnown(std::move(onBought)));
}
engine::Task<> VipStatusPresenter::ShowOnceKnown(std::function<void()> onBought) {
  co_await engine::Until([this] { return !IsOld(); });
  if (!IsVip()) co_return;
  co_await engine::Until([] { return slot_machine::DoReelsRest(slot_machine::FindPlayedSlot()); });
  VipStatusWindow::Show();
  engine::Fire(onBought);
}

}  // namespace commerce

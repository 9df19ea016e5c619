/*
 * Puts the VIP state on a button in the lobby or a slot, and decides when the greeting, the status
 * window and the sale reminder appear by themselves. A new state from the presenter goes through
 * ProcessConfigUpdate, which refreshes the button and may start the greeting, and then through
 * TryShowWindow. What the player has seen is kept outside the controller, so that the controller
 * of the next scene doesn't repeat it. Two more components react to a level-up or a slot's state
 * that names the discount window, and ask the server again before they offer the sale.
 */
#include "VipStatusLobbyController.h"

#include "BuyVipStatusWindow.h"
#include "VipStatusWindow.h"
#include "app/shop/PurchaseRestorationService.h"
#include "app/slot/Actions.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/FeaturePlace.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/windows/WindowManager.h"

namespace commerce {

using namespace engine;
using slot_machine::IsAtRest;

REGISTER(VipStatusLobbyBtn)
REGISTER(VipStatusLobbyController)
REGISTER(LevelUpVipStatusNotificationParser)
REGISTER(VipStatusWindowInSlotProcessor)
static const ui::PartOfPlace inLobby("LobbyLevel", "lobby/vip-status");
static const ui::PartOfPlace onDisplay("VipSale", "vip/sale"), inSlot("Slot", "vip/slot");

// --- Button

constexpr int64_t lastSeconds = 120;  // of a sale

void VipStatusLobbyBtn::UpdateData() {
  VipStatusPresenter& vip = VipStatusPresenter::Current();
  const auto& state = vip.GetState();
  // A missing timer is skipped and one with no time left is turned off; onEnd goes only to a
  // countdown that still runs.
  const auto start = [](const Ref<ui::BaseTimer>& timer, const app::Countdown& time,
                        std::function<void()> onEnd) {
    if (!timer) return;
    if (time.Left() > 0)
      timer->StartTimer(time, std::move(onEnd));
    else
      timer->DisableTimer();
  };
  start(vipStatusTimer, state->vipTimeLeft, nullptr);
  start(saleTimer, state->promoTimeLeft, IfAlive(&vip, [&vip] { vip.RequestConfig(); }));
  if (bonusReady) bonusReady->SetActive(state->bonusCanClaim);
  // Each update begins again from "regular" and drops the old wait, since the new state may have
  // moved the end of the sale.
  saleStateAnimator->SetTrigger("regular");
  _lastMinutes.Stop();
  if (state->PromoTimeLeft() > 0) _lastMinutes = Run(WaitForLastMinutes());
}

Task<> VipStatusLobbyBtn::WaitForLastMinutes() {
  co_await Until([this] { return saleTimer->GetTime() < lastSeconds; });
  // With 100 seconds left the wait ends at once, just after UpdateData has set "regular"; it is
  // taken back so that it doesn't compete with "expires".
  saleStateAnimator->ResetTrigger("regular");
  saleStateAnimator->SetTrigger("expires");
}

// --- Controller

namespace {

// What the player has seen in this run.
struct Shown {
  bool window = false;
  // The greeting flag falls back to false once the status has ended, so that a later status is
  // greeted anew. The second flag overrides it for one greeting, after a purchase.
  bool greeting = false, isToBeGreetedAgain = false;
  bool saleReminder = false;
};

}  // namespace

static const PerWorld<Shown> shown;

void VipStatusLobbyController::OnStart() {
  _presenter = &VipStatusPresenter::Current();
  _machine = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  const auto update = [this] {
    if (!_presenter->GetState()) return;
    ProcessConfigUpdate();
    TryShowWindow(false);
  };
  _connections += _presenter->OnStateChanged.Connect([update](const auto&) { update(); });
  // A restored purchase shows the window even if it was shown before or the state forbids showing
  // it unasked, but still only with a bonus ready.
  const auto onRestore = IfAlive(this, [this](const auto&) { TryShowWindow(true); });
  _connections += app::ServiceProvider::purchaseRestoration->OnPurchaseRestoreEvent.Connect(
      [=, this] { _presenter->RequestConfig(onRestore, nullptr); });
  // The state may have come before this controller started, so it is shown without waiting for the
  // next change.
  update();
  _inProgress = false;
}

void VipStatusLobbyController::ProcessConfigUpdate() {
  const bool isVip = IsVip();
  GetWorld().Raise(OnConfigUpdate);
  const bool showsButton = !_machine || _presenter->GetState()->PromoTimeLeft() > 0;
  buttonView->Owner().SetActive(showsButton);
  // In a slot without a sale the greeting is left alone as well: neither its flag nor a running
  // animation changes.
  if (!showsButton) return;
  buttonView->UpdateData();

  // The window of the bonus greets, too.
  shown->greeting = isVip && (shown->greeting || _presenter->IsBonusReady());
  // A greeting that is cut off never gets to hide its animation, so that is done here.
  _greeting.Stop();
  if (vipStatusAnimation) vipStatusAnimation->SetActive(false);
  if (isVip && vipStatusAnimation) _greeting = Run(GreetVip());
}

Task<> VipStatusLobbyController::GreetVip() {
  if (shown->greeting && !shown->isToBeGreetedAgain) co_return;
  const ui::WindowManager& windows = ui::WindowManager::Current();
  co_await Until([&] {
    return windows.CanOpenWindows() && !ui::CrossfadeEffect::IsActive() && !windows.IsAnyWindowOpened() &&
           !windows.WillOpenAnyWindow();
  });
  if (!_presenter->IsVip()) co_return;
  // Noted only after the wait: if an update stops the task earlier, the next one tries the
  // greeting again.
  shown->greeting = true;
  shown->isToBeGreetedAgain = false;
  vipStatusAnimation->SetActive(true);
  co_await Seconds(frameAnimationLength);
  vipStatusAnimation->SetActive(false);
}

void VipStatusLobbyController::TryShowWindow(bool forceShow) {
  if (!IsActiveAndEnabled() || !_presenter->IsBonusReady()) return;
  if (!forceShow && (shown->window || !_presenter->GetState()->canAutoShowWindow)) return;
  if (!_showing.IsRunning()) _showing = Run(ShowWindow());
}

// Nothing slides over the greeting, or over reels that turn. Who opens it meanwhile has seen it.
Task<> VipStatusLobbyController::ShowWindow() {
  const auto isOpen = [] {
    return ui::WindowManager::Current().IsWindowOpened(ui::WindowType::VipStatusWindow);
  };
  co_await Until([&] { return isOpen() || (!_greeting.IsRunning() && IsAtRest(_machine)); });
  // The bonus may have been claimed during the wait. The window doesn't count as shown then, and
  // can still open for a later bonus.
  if (!_presenter->IsBonusReady()) co_return;
  shown->window = true;
  if (!isOpen()) VipStatusWindow::Show();
}

void VipStatusLobbyController::OpenWindow() {
  if (!_presenter) return;
  // This runs right after the status window was asked for, so the new greeting waits until that
  // window has closed.
  _presenter->OpenWindow(IfAlive(this, [this] {
    shown->isToBeGreetedAgain = true;
    ProcessConfigUpdate();
  }));
}

// The last minutes of a sale, once a run, for those who could have seen more of it.
void VipStatusLobbyController::OnUpdate() {
  if (vipStatusFrame) vipStatusFrame->SetActive(IsVip());
  constexpr int64_t remindTimeForSale = 300;
  if (shown->saleReminder || !_presenter || !_presenter->GetState() || _presenter->IsOld()) return;
  const int64_t left = _presenter->GetState()->PromoTimeLeft();
  // A sale that began with 900 seconds is recalled from 299 seconds down to 1; one that began with
  // 300 or fewer is not recalled at all.
  if (_presenter->InitSaleTime() <= remindTimeForSale || left <= 0 || left >= remindTimeForSale) return;
  const ui::WindowManager& windows = ui::WindowManager::Current();
  constexpr auto offer = ui::WindowType::BuyVipStatusDiscountWindow;
  if (windows.IsAnyWindowOpened() || windows.WillOpenAnyWindow()) {
    // Behind another window the reminder stays due and is tried again at the next update, unless
    // that window is the offer itself.
    shown->saleReminder = windows.IsWindowOpened(offer) || windows.WillOpenWindow(offer);
  } else if (IsAtRest(_machine)) {
    // Set before the window is there, because OpenWindow may first wait for an answer while
    // updates go on.
    shown->saleReminder = true;
    OpenWindow();
  }
}

// --- Triggers

static bool AsksForSale(const framework::JsonObject& data) {
  const framework::JsonArray windows = data ? data.GetArray("windows") : nullptr;
  return windows && windows.Contains(NameOf(ui::WindowType::BuyVipStatusDiscountWindow));
}

// Who asks may do so long after the sale began: it may be over, or the player has bought there. By the time
// of the answer the reels may turn.
static Task<> OfferSale() {
  VipStatusPresenter& vip = VipStatusPresenter::Current();
  const Answer<VipStatusPresenter::State> answer;
  vip.RequestConfig(answer.Success(), answer.Failure());
  if (!co_await answer) co_return;
  co_await Until([slot = slot_machine::FindPlayedSlot()] { return IsAtRest(slot); });
  if (vip.IsVip() || vip.GetState()->PromoTimeLeft() <= 0) co_return;
  BuyVipStatusDiscountWindow::Show({}, IfAlive(&vip, [&vip] { vip.ShowIfBought(); }));
}

void LevelUpVipStatusNotificationParser::OnStart() { slot_machine::SlotMachineDriver::Join(*this); }
void VipStatusWindowInSlotProcessor::OnStart() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> LevelUpVipStatusNotificationParser::TryProcessLevelUp(
    const app::LevelUpToProcess& level) {
  if (!IsActiveAndEnabled() || !AsksForSale(level.levelUpData->rawData)) return nullptr;
  // The server is asked when the action is carried out, not when the level-up is parsed.
  return std::make_shared<app::AnonymousAction>(IfAlive(this, [this] { Run(OfferSale()); }));
}

void VipStatusWindowInSlotProcessor::ApplyState(const app::SpinInfo& info) {
  if (IsActiveAndEnabled() && info.spin && AsksForSale(info.spin->extra)) Run(OfferSale());
}

}  // namespace commerce

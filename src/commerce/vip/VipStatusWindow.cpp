/*
 * Shows how long the VIP status lasts, the bonus to collect and what the player can buy. Fill
 * listens to the presenter and to purchases; a new state goes through UpdateView, which redraws
 * everything, or closes the window once neither status nor bonus is left. When a countdown ends,
 * Refresh asks the server, and the answer comes back as such a state. The busy indicator goes up
 * for requests, purchases and claims, and comes down with the next state or when a request fails.
 */
#include "VipStatusWindow.h"

#include "app/shop/IPurchases.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "framework/texts/StringUtils.h"
#include "ui/rewards/CollectReward.h"
#include "ui/texts/Number.h"

namespace commerce {

using framework::Locale;
namespace LocaleExtension = framework::LocaleExtension;

REGISTER(VipStatusWindowBonusTimerView)
REGISTER(VipStatusWindowTitleTimerView)

// With a status that the local server doesn't give everybody.
static void ShowTrial() {
  // Replaces the presenter's state only, not the server's. The status has 1,000,000 seconds left,
  // which is 11 days, 13 hours and some minutes, out of 2,592,000, which is 30 days.
  VipStatusConfigResult state;
  state.bonusTimeLeft = 40'000;
  state.bonusCoins = 50'000;
  state.bonusTickets = 2;
  state.vipTimeLeft = 1'000'000;
  state.vipDuration = 2'592'000;
  state.renewalPayment = "vip_more";
  VipStatusPresenter::Current().SetState(std::make_shared<IVipStatusConfig>(state));
  VipStatusWindow::Show();
}
REGISTER_WINDOW(VipStatusWindow, ShowTrial())

void VipStatusWindowBonusTimerView::ShowReady(bool isReady) const {
  readyView->SetActive(isReady);
  notReadyView->SetActive(!isReady);
}
void VipStatusWindowBonusTimerView::DisableTimer(bool /*hide*/) {
  // Passes false whatever the caller asked, because the view has to stay and show readyView in
  // place of the countdown.
  BaseTimer::DisableTimer(false);
  ShowReady(true);
}

void VipStatusWindowTitleTimerView::ShowTime(int64_t seconds) {
  constexpr int mostUnits = 3;
  timerLabel->SetText(framework::StringUtils::TimeToFormatStringPlural(
      seconds, {"days", "hours", "minutes", "seconds"}, true, mostUnits));
}

void VipStatusWindow::Fill(const ui::Nothing&) {
  _changes += VipStatusPresenter::Current().OnStateChanged.Connect([this](const auto&) { UpdateView(); });
  _changes += app::IPurchases::Current().OnPurchaseSuccess.Connect(
      [this](const auto&) { busyIndicator->SetActive(true); });  // the new state is on its way
  UpdateView();
}
// Without this a later state would still reach UpdateView of a closed window.
void VipStatusWindow::OnClosed() { _changes.Clear(); }

engine::Task<> VipStatusWindow::WaitForPrices() {
  co_await engine::Until([] { return app::IPurchases::Current().IsInitialized(); });
  UpdateBuyBtn();
}

// Asks how things stand now; the answer updates the window.
void VipStatusWindow::Refresh() {
  // There is no success callback: the new state reaches UpdateView through OnStateChanged, and
  // that lowers the indicator.
  busyIndicator->SetActive(true);
  const auto onError = [this](const std::string&) { busyIndicator->SetActive(false); };
  VipStatusPresenter::Current().RequestConfig(nullptr, engine::IfAlive(this, onError));
}

// The status may end while the player pays for more of it: the window stays, and tells what they have bought.
void VipStatusWindow::UpdateView() {
  const VipStatusPresenter& vip = VipStatusPresenter::Current();
  // Without a state both are false and the window closes, so everything below may rely on
  // GetState().
  const bool isOver = !vip.IsVip() && !vip.IsBonusReady();
  // The indicator stays up as well. If the payment fails, Buy asks for the state again.
  if (isOver && _buying.IsRunning()) return;
  busyIndicator->SetActive(false);
  if (isOver) return Close();
  const auto refresh = engine::IfAlive(this, [this] { Refresh(); });
  if (vip.IsVip())
    vipStatusTimer->StartTimer(vip.GetState()->vipTimeLeft, refresh);
  else
    vipStatusTimer->DisableTimer();
  UpdateBonus(*vip.GetState());
  UpdateBuyBtn();
  // Until the shop is initialized UpdateBuyBtn has hidden the button; this draws it again once
  // there are prices.
  Run(WaitForPrices());
}

void VipStatusWindow::UpdateBonus(const IVipStatusConfig& config) {
  // With no time left and nothing to claim, the server is asked again after five seconds rather
  // than at once, which would repeat without a pause.
  const app::Countdown soon(5);  // for a bonus whose time has come, and which the server doesn't give yet
  if (config.bonusCanClaim)
    bonusTimer->StartTimer(std::nullopt);
  else
    bonusTimer->StartTimer(config.BonusTimeLeft() > 0 ? config.bonusTimeLeft : soon,
                           engine::IfAlive(this, [this] { Refresh(); }));
  bonusCoinsLabel->SetText(ui::Number(config.bonusCoins));
  const char* const packs = app::ServiceProvider::ChooseForProject(
      "vip_stat_packs_ready", "vip_stat_packs_ready", "vip_stat_magnets_ready");
  bonusTicketsLabel->SetText(LocaleExtension::GetText(Locale::CurrentLocale(), packs, config.bonusTickets));
}

// The regular product is for a player whose status has ended while the bonus still waits. The
// reference points into the presenter's state, so it must not be kept beyond the next one.
const std::string& VipStatusWindow::ProductToBuy() const {
  const VipStatusPresenter& vip = VipStatusPresenter::Current();
  return vip.IsVip() ? vip.GetState()->renewalPayment : vip.GetState()->regularPayment;
}

void VipStatusWindow::UpdateBuyBtn() {
  const auto& shop = app::IPurchases::Current();
  const app::BankCard* const card = shop.IsInitialized() ? shop.FindProduct(ProductToBuy()) : nullptr;
  // Without a card, because the shop isn't ready or doesn't know the product, there is nothing to
  // buy and the labels are left alone.
  buyView->SetActive(card);
  if (!card) return;
  const VipStatusPresenter& vip = VipStatusPresenter::Current();
  priceLabel->SetText(app::GetPriceString(*card));
  const app::BankCard* const full = shop.FindProduct(vip.GetState()->regularPayment);
  // Without a status both cards are the same product, so no full price shows. A renewal at 4
  // against a regular price of 5 does show it.
  fullPrice->SetActive(full && full->price > card->price);
  if (full) fullPriceInContinueLabel->SetText(app::GetPriceString(*full));
  description->SetText(LocaleExtension::GetText(Locale::CurrentLocale(),
                                                vip.IsVip() ? "vip_stat_prolongation" : "vip_stat_activation",
                                                vip.GetState()->VipDays(), "vip_days"));
}

// The handle tells UpdateView that a purchase is under way.
void VipStatusWindow::BuyVipStatus() { _buying = Run(Buy()); }

engine::Task<> VipStatusWindow::Buy() {
  // A copy, since the state it comes from may be replaced while the purchase is awaited.
  const std::string productId = ProductToBuy();
  TrackAction("buy:" + productId);
  busyIndicator->SetActive(true);
  const bool isBought =
      co_await app::IPurchases::Current().Buy(productId, "VipStatusWindow", "VipStatusWindow", true);
  if (!isBought) Refresh();  // else the new state is on its way, and nothing is for sale until it is there
}

void VipStatusWindow::GetReward() {
  using enum app::ResourceType;
  if (!VipStatusPresenter::Current().IsBonusReady()) return;
  busyIndicator->SetActive(true);
  const auto claim = [](const auto& onSuccess, const auto& onError) {
    const auto onClaim = [onSuccess](const VipStatusPresenter::State& state) {
      onSuccess({{Coins, state->bonusCoins}, {CollectionPacks, state->bonusTickets}});
    };
    VipStatusPresenter::Current().TakeReward(onClaim, onError);
  };
  // A failed claim has marked the state as old and asked for a new one, so the indicator stays up
  // until that arrives.
  const auto end = [this](bool) { busyIndicator->SetActive(VipStatusPresenter::Current().IsOld()); };
  ui::CollectReward(*bonusCollectBtn, claim, engine::IfAlive(this, end));
}

}  // namespace commerce

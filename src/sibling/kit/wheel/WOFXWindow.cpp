/*
 * Draws the state that the presenter holds and carries out what the player presses. A turn goes
 * through Turn, which starts the wheel, asks the presenter for a result, lets ShowResult present
 * it and then stops the wheel. SetUsable switches the buttons off when a turn, a purchase or a
 * login begins, and Update switches them on again. A press on a colour either upgrades it or shows
 * a hint for a few seconds.
 */
#include "WOFXWindow.h"

#include "WOFXReminder.h"
#include "engine/Answer.h"
#include "engine/Finally.h"
#include "notifications/AskNotifications.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowService.h"

namespace sibling {

using namespace engine;
using namespace events::wheel_of_fortune;
using app::ServiceProvider::slotVideoAdController;

REGISTER_EVENT_WINDOW(WOFXWindow, "upgradeWheel", WOFXWindow::Open())

// Whoever has no coins is led to it, so it comes before all others that open by themselves.
constexpr int beforeAll = -1;
static const events::AddEvent<WOFXPresenter> wheel(beforeAll, {.configuration = "fortuneWheel.configuration",
                                                               .answer = "",
                                                               .bundle = "upgrade_wheel",
                                                               .window = "WOFXWindow",
                                                               .openWindow = WOFXWindow::Open});

void WOFXWindow::OnOpen() {
  payTable->Close();
  reward->Owner().SetActive(false);
  TheEvent().OnOpened();
  TheEvent().RequestConfig();
  Run(ShowPrice());
  _ads = slotVideoAdController->OnVideoAvailabilityChanged.Connect([this] {
    if (!IsPlaying() && TheEvent().Running()) ShowTurns(Now());
  });
}

Task<> WOFXWindow::ShowPrice() {
  // Until this is true ShowTurns keeps freeLabel hidden, so a turn isn't called free before its
  // price is known.
  _isPriceKnown = false;
  co_await UntilPriceIsKnown();
  _isPriceKnown = true;
  if (!IsPlaying() && TheEvent().Running()) ShowTurns(Now());
}

void WOFXWindow::OnDisable() {
  // Dropped first, so that a change of the ads no longer draws into a window that is being
  // disabled.
  _ads.Drop();
  EventWindow::OnDisable();
}

const Color& WOFXWindow::ColorOf(int color) const {
  // Colours beyond the list start again from its beginning: with four roofs, colour 5 gets the one
  // at index 1. The list must not be empty, as the remainder is taken by its size.
  return wheel->roofs[size_t(color) % wheel->roofs.size()];
}

void WOFXWindow::Update(const WOFXConfig& now) {
  // The wheel shows what the next turn would pay. With a factor of 3, a free turn ready and a paid
  // one left, the sums are tripled where paid turns go first, and plain elsewhere. Without a free
  // turn they are tripled in either case.
  const bool isPaidNext = !now.isAvailable || (TheEvent().IsPaidFirst() && now.paidSpinsLeft > 0);
  ShowWheel(now, isPaidNext ? now.multiplierPaid : 1);
  ShowTurns(now);
  upgradesLeft->SetValue(now.upgradesLeft);
  for (size_t i = 0; i < items.size(); ++i) {
    const WOFXConfig::Color* const color = now.FindColor(int(i));
    items[i]->Owner().SetActive(color);
    if (color) items[i]->Show(*color, ColorOf(int(i)));
  }
  if (payTable->Owner().IsActive()) payTable->Refresh();
  SetUsable(true);
}

// Keeps the order of the sectors and takes the same factor as ShowWheel, so that the reward adds
// up the sums seen on the wheel.
static std::vector<int64_t> CoinsOf(const WOFXConfig& now, int factor) {
  std::vector<int64_t> coins;
  for (const auto& sector : now.sectors) coins.push_back(sector.coins * factor);
  return coins;
}

void WOFXWindow::ShowWheel(const WOFXConfig& now, int factor) {
  std::vector<WOFMainView::Cabin> cabins;
  for (const auto& sector : now.sectors) cabins.push_back({sector.coins * factor, sector.color});
  wheel->Show(cabins, now.activeSectors);
}

void WOFXWindow::ShowTurns(const WOFXConfig& now) {
  const bool isFree = now.isAvailable;
  freeLabel->SetActive(isFree && _isPriceKnown && !CostsVideo());
  adIcon->SetActive(isFree && CostsVideo());
  if (isFree)
    timer->DisableTimer();
  else
    timer->StartTimer(now.timeToNextSpin);
  const std::string price = app::IPurchases::Current().PriceOf(now);
  paidLabel->SetText(
      now.paidSpinsLeft > 0
          ? ui::TextWith("wofx_paid", {{"factor", now.multiplierPaid}, {"count", now.paidSpinsLeft}})
          : ui::TextWith("wofx_buy", {{"factor", now.multiplierPaid}, {"price", price}}));
}

void WOFXWindow::SetUsable(bool isUsable) {
  closeButton->SetActive(isUsable);
  paidButton->SetUsable(isUsable);
  // Where paid turns go first, a turn taken here would use up a paid one, so the button stays off
  // until none is left.
  freeButton->SetUsable(isUsable && Now().isAvailable &&
                        !(TheEvent().IsPaidFirst() && Now().paidSpinsLeft > 0));
}

bool WOFXWindow::TryClose() {
  // Goes from the inside out: an open reward is collected, then an open table is closed, and only
  // after these does the window's own closing get its chance. While something plays, the base
  // class isn't asked.
  if (reward->Owner().IsActive()) {
    reward->OnButtonCollect();
    return true;
  }
  if (payTable->Owner().IsActive()) {
    payTable->Close();
    return true;
  }
  return IsPlaying() || EventWindow::TryClose();
}

Task<> WOFXWindow::TurnFree() {
  SetUsable(false);
  if (!CostsVideo()) co_return co_await Turn(WheelSpinType::free);
  const Answer<bool> answer;
  slotVideoAdController->ShowVideo(answer.Success(), "wof");
  // A missing answer counts as false, and then no turn is taken.
  if ((co_await answer).value_or(false)) co_await Turn(WheelSpinType::ad);
}

// Who has bought a turn takes it by the same button.
Task<> WOFXWindow::TurnPaid() {
  SetUsable(false);
  if (Now().paidSpinsLeft > 0)
    co_await Turn(WheelSpinType::paid);
  else
    co_await Buy(Now().productId, "x_wheel_of_fortune.spin");
}

Task<> WOFXWindow::Turn(WheelSpinType type) {
  // Worked out once, so that both drawings of the wheel and the sums of the reward agree even if
  // the state changes during the wait.
  const int factor = type == WheelSpinType::paid ? Now().multiplierPaid : 1;
  ShowWheel(Now(), factor);
  wheel->StartSpin();
  ShieldAnew();
  if (const auto result = co_await TheEvent().Spin(type)) {
    ShowWheel(Now(), factor);  // its sums may have grown with the player since it was last seen
    co_await Run(ShowResult(*result, CoinsOf(Now(), factor)));
  }
  co_await wheel->StopSpin();  // it still turns when there was no result, or none that makes sense
}

Task<> WOFXWindow::ShowResult(WOFResult result, std::vector<int64_t> coins) {
  constexpr double timeToSee = 1;
  co_await wheel->SetWinSectors(result.spin);
  // Has to come before Install, which looks for the mark set here; otherwise the very first turn
  // would bring no reminder of the next one.
  WOFXReminder::Impress();
  WOFXReminder::Install(Now());
  co_await Seconds(timeToSee);
  HandOver();
  co_await reward->ShowResult(result, coins);
  // Reached only when the reward view is inactive again, so listeners hear of it after the coins
  // have been taken or the view has gone.
  GetWorld().Raise(WOFXPresenter::OnRewardTaken());
  notifications::AskNotifications::TryToAsk();
}

void WOFXWindow::UpgradeColor(int color) {
  if (IsPlaying() || TheEvent().IsBusy()) return;
  const WOFXConfig::Color* const now = Now().FindColor(color);
  if (now && now->upgradeAttempts > 0) {
    Run(Upgrade(color));
  } else {
    // The older hint is stopped before a new one starts, so that each press gives the full three
    // seconds and an earlier task can't hide the hint too soon.
    _hint.Stop();
    _hint = Run(ExplainUpgrades());
  }
}

Task<> WOFXWindow::Upgrade(int color) {
  if (co_await TheEvent().Do("upgrade", {{"color", color}})) ui::AudioPlayer::PlayOneShot(upgradeSound);
}

Task<> WOFXWindow::ExplainUpgrades() {
  constexpr double timeToRead = 3;
  // Chosen once and kept for the hiding, so the hint that was shown is the one that goes, even if
  // the table opens or closes meanwhile.
  const auto hint = payTable->Owner().IsActive() ? payTable->lackOfUpgradesHint : lackOfUpgradesHint;
  const Finally hide([hint] {
    if (hint) hint->SetActive(false);
  });
  hint->SetActive(true);
  co_await Seconds(timeToRead);
}

void WOFXWindow::ShowPayTable() {
  // Activating the object is enough, for the table fills itself in OnEnable.
  if (!IsPlaying()) payTable->Owner().SetActive(true);
}

void WOFXWindow::OpenBank() {
  // An arm that is already active has no need of a purchase, so the press then does nothing.
  if (!IsPlaying() && !IsActive(Now().activeSectors, Arm::Payments))
    ui::WindowService::ShowBank("bank.wheel_of_fortune");
}
void WOFXWindow::LoginToSocialNet() {
  if (!IsPlaying() && !IsActive(Now().activeSectors, Arm::Social)) Play(Connect());
}
Task<> WOFXWindow::Connect() {
  SetUsable(false);
  co_await ui::ConnectSocNetworkWindow::ShowAsync();
}

}  // namespace sibling

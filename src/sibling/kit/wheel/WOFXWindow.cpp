#include "WOFXWindow.h"

#include "WOFXReminder.h"
#include "engine/Answer.h"
#include "framework/texts/Locale.h"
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
using app::ServiceProvider::userServices;

REGISTER_EVENT_WINDOW(WOFXWindow, "upgradeWheel", WOFXWindow::Open())

// Whoever has no coins is led to it, so it comes before all others that open by themselves.
constexpr int beforeAll = -1;
static const events::AddEvent<WOFXPresenter> wheel(beforeAll, {.configuration = "fortuneWheel.configuration",
                                                               .answer = "",
                                                               .bundle = "upgrade_wheel",
                                                               .window = "WOFXWindow",
                                                               .openWindow = WOFXWindow::Open});

// Who has paid needn't watch videos.
static bool CostsVideo() {
  return userServices->CurrentProfile().donate <= 0 && slotVideoAdController->IsVideoAvailable();
}

void WOFXWindow::OnOpen() {
  _isBusy = false;
  payTable->Close();
  reward->Owner().SetActive(false);
  lackOfUpgradesHint->SetActive(false);
  TheEvent().OnOpened();
  TheEvent().RequestConfig();
  _ads = slotVideoAdController->OnVideoAvailabilityChanged.Connect([this] {
    if (!_isBusy && TheEvent().Running()) ShowTurns(Now());
  });
}

void WOFXWindow::OnDisable() {
  _ads.Drop();
  EventWindow::OnDisable();
}

const Color& WOFXWindow::ColorOf(int color) const {
  return wheel->roofs[size_t(color) % wheel->roofs.size()];
}

// What the server says while the wheel turns is shown when it stands.
void WOFXWindow::Update(const WOFXConfig& now) {
  if (_isBusy) return;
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
  SetBusy(false);
}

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
  freeLabel->SetActive(isFree && !CostsVideo());
  adIcon->SetActive(isFree && CostsVideo());
  isFree ? timer->DisableTimer() : timer->StartTimer(now.timeToNextSpin);
  const std::string price = app::IPurchases::Current().PriceOf(now);
  paidLabel->SetText(
      now.paidSpinsLeft > 0
          ? ui::TextWith("wofx_paid", {{"factor", now.multiplierPaid}, {"count", now.paidSpinsLeft}})
          : ui::TextWith("wofx_buy", {{"factor", now.multiplierPaid}, {"price", price}}));
}

void WOFXWindow::SetBusy(bool isBusy) {
  _isBusy = isBusy;
  closeButton->SetActive(!isBusy);
  paidButton->SetUsable(!isBusy);
  freeButton->SetUsable(!isBusy && Now().isAvailable &&
                        !(TheEvent().IsPaidFirst() && Now().paidSpinsLeft > 0));
}

bool WOFXWindow::TryClose() {
  if (reward->Owner().IsActive()) {
    reward->OnButtonCollect();
    return true;
  }
  if (payTable->Owner().IsActive()) {
    payTable->Close();
    return true;
  }
  return _isBusy || EventWindow::TryClose();
}

void WOFXWindow::FreeSpin() {
  if (!_isBusy) Run(Play(TurnFree()));
}
void WOFXWindow::PayedSpin() {
  if (!_isBusy) Run(Play(TurnPaid()));
}

Task<> WOFXWindow::Play(Task<> turn) {
  SetBusy(true);
  co_await Run(std::move(turn));
  _isBusy = false;
  TheEvent().Running() ? Update(Now()) : Close();
}

Task<> WOFXWindow::TurnFree() {
  if (!CostsVideo()) co_return co_await Turn(WheelSpinType::free);
  const Answer<bool> answer;
  slotVideoAdController->ShowVideo(answer.Success(), "wof");
  if ((co_await answer).value_or(false)) co_await Turn(WheelSpinType::ad);
}

// Who has bought a turn takes it by the same button.
Task<> WOFXWindow::TurnPaid() {
  if (Now().paidSpinsLeft > 0)
    co_await Turn(WheelSpinType::paid);
  else
    co_await Buy(Now().productId);
}

Task<> WOFXWindow::Turn(WheelSpinType type) {
  const int factor = type == WheelSpinType::paid ? Now().multiplierPaid : 1;
  const std::vector<int64_t> coins = CoinsOf(Now(), factor);
  ShowWheel(Now(), factor);
  wheel->StartSpin();
  if (const auto result = co_await TheEvent().Spin(type)) co_await Run(ShowResult(*result, coins));
  co_await wheel->StopSpin();  // it still turns when there was no result, or none that makes sense
}

Task<> WOFXWindow::ShowResult(WOFResult result, std::vector<int64_t> coins) {
  constexpr double timeToSee = 1;
  co_await wheel->SetWinSectors(result.spin);
  WOFXReminder::Impress();
  WOFXReminder::Install(Now());
  co_await Seconds(timeToSee);
  co_await reward->ShowResult(result, coins);
  GetWorld().Raise(WOFXPresenter::OnRewardTaken());
  notifications::AskNotifications::TryToAsk();
}

void WOFXWindow::UpgradeColor(int color) {
  if (_isBusy || TheEvent().IsBusy()) return;
  const WOFXConfig::Color* const now = Now().FindColor(color);
  if (now && now->upgradeAttempts > 0) {
    Run(Upgrade(color));
  } else {
    _hint.Stop();
    _hint = Run(ExplainUpgrades());
  }
}

Task<> WOFXWindow::Upgrade(int color) {
  if (co_await TheEvent().Do("upgrade", {{"color", color}})) ui::AudioPlayer::PlayOneShot(upgradeSound);
}

Task<> WOFXWindow::ExplainUpgrades() {
  constexpr double timeToRead = 3;
  lackOfUpgradesHint->SetActive(true);
  co_await Seconds(timeToRead);
  lackOfUpgradesHint->SetActive(false);
}

void WOFXWindow::ShowPayTable() {
  if (!_isBusy) payTable->Owner().SetActive(true);
}

void WOFXWindow::OpenBank() {
  if (!_isBusy && !IsActive(Now().activeSectors, Arm::Payments))
    ui::WindowService::ShowBank("bank.wheel_of_fortune");
}
void WOFXWindow::LoginToSocialNet() {
  if (!_isBusy && !IsActive(Now().activeSectors, Arm::Social)) Run(Connect());
}
Task<> WOFXWindow::Connect() {
  SetBusy(true);
  co_await ui::ConnectSocNetworkWindow::ShowAsync();
  SetBusy(false);
}

}  // namespace sibling

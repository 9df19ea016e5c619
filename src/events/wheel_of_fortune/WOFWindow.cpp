/*
 * Runs the wheel's window from its opening to the taking of the coins. The server's state arrives
 * in Update(), which redraws everything and gives the buttons back. Taps to spin go through
 * Begin(), which lets one task run at a time; SpinOnce() settles how the turn is paid for, Turn()
 * keeps the wheel moving while the server is asked, and ShowResult() stops it at the chosen cabins
 * and opens the reward view. Videos come and go meanwhile, so ShowSpin() also runs outside
 * Update().
 */
#include "WOFWindow.h"

#include "WOFRewardView.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "app/shop/IPurchases.h"
#include "engine/Answer.h"
#include "framework/texts/Locale.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "notifications/AskNotifications.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowService.h"

namespace events::wheel_of_fortune {

using namespace engine;
using app::ServiceProvider::slotVideoAdController;
using app::ServiceProvider::userServices;
using framework::Locale;

REGISTER(WOFTimerView)
REGISTER_EVENT_WINDOW(WOFWindow, "wheel", WOFWindow::Open())

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const AddEvent<WOFPresenter> wheel(app::PresenterInitializer::behindAll,
                                          {.configuration = "fortuneWheel.configuration",
                                           .answer = "",
                                           .bundle = "wheel_of_fortune",
                                           .window = "WOFWindow",
                                           .slotButton = "SlotButton",
                                           .openWindow = WOFWindow::Open});

static const struct : lobby::IDisplayFeatures {
  void OpenWheelOfFortune() const override {
    if (WOFWindow::TheEvent().Running()) WOFWindow::Open();
  }
} display;

void WOFTimerView::OnLabelUpdate() {
  const auto label = timerLabel ? timerLabel : ITextView::On(Owner());
  // Needs the bare time in the label at each call; otherwise the hint would be put before itself
  // again and again.
  label->SetText(Locale::GetText("wof_hint_new_2") + " " + label->Text());
}

void WOFWindow::OnOpen() {
  _isNew = true;
  userServices->SetShowWOF(false);
  TheEvent().RequestConfig();
  Run(ShowPrice());
  // A video that turns up or goes changes the price of the free turn. During a turn the labels
  // stay hidden.
  _ads = slotVideoAdController->OnVideoAvailabilityChanged.Connect([this] {
    if (!IsPlaying() && TheEvent().Running()) ShowSpin(Now());
  });
}

Task<> WOFWindow::ShowPrice() {
  _isPriceKnown = false;
  // Waits two seconds at most; after that the turn is shown as free unless a video has come.
  co_await UntilPriceIsKnown();
  _isPriceKnown = true;
  if (!IsPlaying() && TheEvent().Running()) ShowSpin(Now());
}

void WOFWindow::OnDisable() {
  _ads.Drop();
  EventWindow::OnDisable();
}

void WOFWindow::Update(const WOFConfig& now) {
  dailyBonus->ShowData(now, std::exchange(_isNew, false));
  mainView->UpdateData(now);
  ShowSpin(now);
  SetUsable(true);
}

void WOFWindow::SetUsable(bool isUsable) {
  closeButton->SetActive(isUsable);
  spinButton->SetUsable(isUsable);
}

void WOFWindow::ShowSpin(const WOFConfig& now) {
  const std::string price = app::IPurchases::Current().PriceOf(now);
  // The count includes the free spin: two paid ones and a free one make 3. The price shows only at
  // 0.
  spinLabel->SetText(now.SpinCount() > 0 ? Locale::GetText("slot_spin")
                                         : ui::TextWith("wof_buy", {{"price", price}}));
  const bool isFreeNext = now.isAvailable && now.paidSpinsCount == 0;  // those that were paid go first
  adIcon->SetActive(isFreeNext && CostsVideo());
  paidSpins->SetText(now.paidSpinsCount > 0 ? "x" + std::to_string(now.paidSpinsCount) : "");
  goodLuckLabel->SetActive(false);
  // If a video is there already, the price is certain and needn't wait for ShowPrice().
  freeSpinLabel->Owner().SetActive(isFreeNext && (_isPriceKnown || CostsVideo()));
  freeSpinLabel->SetKey(CostsVideo() ? "wof_free_for_video" : "wof_free");
  if (now.isAvailable)
    timer->DisableTimer();
  else
    timer->StartTimer(now.timeToNextSpin);
}

// While a task plays, true reports the request as dealt with, though nothing closes.
bool WOFWindow::TryClose() { return IsPlaying() || EventWindow::TryClose(); }

void WOFWindow::Begin(Task<> task) {
  // The new task is dropped, not queued.
  if (IsPlaying()) return;
  SetUsable(false);
  Play(std::move(task));
}
void WOFWindow::Spin() { Begin(SpinOnce()); }

// A spin that was paid goes first.
Task<> WOFWindow::SpinOnce() {
  // The order matches ShowSpin(): the free turn is neither offered nor used up while paid ones are
  // left.
  if (Now().paidSpinsCount > 0) co_return co_await Turn(WheelSpinType::paid);
  if (!Now().isAvailable) co_return co_await BuyOnly(Now().productId, "WOFWindow", "wheel_of_fortune.spin");
  if (!CostsVideo()) co_return co_await Turn(WheelSpinType::free);
  const Answer<bool> answer;
  slotVideoAdController->ShowVideo(answer.Success(), "wof");
  // A video that failed or wasn't watched to its reward gives no turn.
  if ((co_await answer).value_or(false)) co_await Turn(WheelSpinType::ad);
}

Task<> WOFWindow::Turn(WheelSpinType type) {
  // Starts before the server is asked, so the tap shows at once.
  mainView->StartSpin();
  ShieldAnew();
  freeSpinLabel->Owner().SetActive(false);
  timer->DisableTimer();
  goodLuckLabel->SetActive(true);
  if (const auto result = co_await TheEvent().Spin(type)) {
    mainView->UpdateData(Now());  // its sums may have changed during a long video
    co_await Run(ShowResult(*result, Now().sectors));
  }
  co_await mainView->StopSpin();  // it still turns when there was no result, or none that makes sense
}

// Takes the sums by value, as Spin() has already asked for a new state, which may replace Now()
// while this waits.
Task<> WOFWindow::ShowResult(WOFResult result, std::vector<int> coinsOfSectors) {
  constexpr double timeToSee = 1.2;
  co_await mainView->SetWinSectors(result.spin);
  co_await Seconds(timeToSee);
  co_await WOFRewardView::ShowAsync({result, coinsOfSectors});
  notifications::AskNotifications::TryToAsk();
}

void WOFWindow::OpenBank() {
  // The bank opens outside Begin(), so it has to check for a running turn itself; LoginToSoc()
  // leaves that to Begin().
  if (!IsPlaying() && !IsActive(Now().activeSectors, Arm::Payments))
    ui::WindowService::ShowBank("bank.wheel_of_fortune");
}
void WOFWindow::LoginToSoc() {
  if (!IsActive(Now().activeSectors, Arm::Social)) Begin(ui::ConnectSocNetworkWindow::ShowAsync());
}

}  // namespace events::wheel_of_fortune

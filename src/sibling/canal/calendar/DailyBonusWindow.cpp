#include "DailyBonusWindow.h"

#include "app/player/UserServices.h"
#include "framework/texts/StringUtils.h"
#include "lobby/tutorial/TutorialSystem.h"
#include "sibling/canal/quests/DwQuestStartWindow.h"
#include "ui/FeaturePlace.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowManager.h"

namespace sibling::canal {

using namespace engine;
using ui::ESlotResources;
namespace ResourcesAnimationManager = ui::ResourcesAnimationManager;

REGISTER(DailyBonusDay)
REGISTER(DailyBonusController)

// On the third day, with its reward yet to come.
static void ShowTrial() {
  DailyBonusStatus status;
  status.endIn = DailyBonusStatus::always;
  status.validTill = 3600;
  status.reward = 1'000;
  for (int day = 1; day <= 7; ++day) status.days.push_back({day, day == 3, 500 * day, day / 3});
  DwDailyBonus::Current().SetState(std::make_shared<const DailyBonusStatus>(status));
  DailyBonusWindow::Show();
}
REGISTER_WINDOW(DailyBonusWindow, ShowTrial())

static const ui::PartOfPlace inPark("Lobby", "gauge/controller");

// --- A day

void DailyBonusDay::Set(const DailyBonusDayData& day) {
  constexpr int last = 7;
  title->SetText(ui::TextWith("db_day", {{"day", int64_t(day.position)}}) +
                 (day.position == last ? "+" : ""));
  bustersContainer->SetActive(day.boosters > 0);
  bustersCount->SetText(std::to_string(day.boosters));
  coinsContainer->SetActive(day.coins > 0);
  coinsCount->SetText(ui::Number(day.coins));
}

void DailyBonusDay::Show(Look look) {
  static constexpr const char* triggers[] = {"Collected", "Active", "Off"};
  collected->SetActive(look == Look::Collected);
  animator->Rebind();
  animator->SetTrigger(triggers[size_t(look)]);
}

void DailyBonusDay::CollectDay() { animator->SetTrigger("Collect"); }

// --- All of them

void DailyBonusWindow::Fill(const ui::Nothing&) { Follow(DwDailyBonus::Current()); }

void DailyBonusWindow::OnState() {
  using enum DailyBonusDay::Look;
  const DailyBonusStatus& now = DwDailyBonus::Current().Now();
  const DailyBonusDayData* const today = now.ActiveDay();
  const int position = today ? today->position : int(now.days.size()) + 1;
  _clamped = now.reward < 1 || position > int(std::min(days.size(), now.days.size()));
  for (size_t i = 0; i < days.size() && i < now.days.size(); ++i) {
    days[i]->Set(now.days[i]);
    const int day = int(i) + 1;
    days[i]->Show(day > position ? Off : day == position && !_clamped ? Active : Collected);
  }
  _collecting.Stop();
  if (!_clamped) _collecting = Run(CollectToday());
}

// The server has booked it all: coins and boosters only fly.
Task<> DailyBonusWindow::CollectToday() {
  constexpr double secondsToLook = 0.5;
  co_await Seconds(secondsToLook);
  const DailyBonusDayData today = *DwDailyBonus::Current().Now().ActiveDay();
  DailyBonusDay& day = *days[size_t(today.position) - 1];
  day.CollectDay();
  ui::AudioPlayer::PlayOneShot(collectSound);
  co_await Seconds(clampAnimationDuration);
  if (today.coins > 0)
    ResourcesAnimationManager::PlayAnimation(ESlotResources::Money, *day.coinsContainer,
                                             [] { app::ServiceProvider::userServices->RefreshUserData(); });
  if (today.boosters > 0)
    ResourcesAnimationManager::PlayAnimation(ESlotResources::DWBooster, *day.bustersContainer);
  DwDailyBonus::Current().MarkAsSeen();
}

void DailyBonusWindow::OnUpdate() {
  const DwDailyBonus& calendar = DwDailyBonus::Current();
  if (!calendar.Running()) return;
  const int64_t left = std::max<int64_t>(0, calendar.Now().validTill.WholeLeft());
  if (std::exchange(_lastSecondsOnTimer, left) != left)
    timerDescription->SetText(
        ui::TextWith("db_timer", {{"time", framework::StringUtils::TimeToString(left)}}));
  if (calendar.Now().validTill.Left() <= 0 && !_asking.IsRunning()) _asking = Run(AskForNextDay());
}

Task<> DailyBonusWindow::AskForNextDay() {
  constexpr double pause = 5;
  co_await DwDailyBonus::Current().UpdateStatus();
  co_await RealSeconds(pause);
}

// Whoever closes it has seen what the day brings. Whoever leaves the park with it open has it all the same,
// and sees it when they are back.
void DailyBonusWindow::OnClosed() {
  if (!_clamped) app::ServiceProvider::userServices->RefreshUserData();  // its coins don't fly any more
  if (_clamped || IsActiveAndEnabled()) DwDailyBonus::Current().MarkAsSeen();
  BaseEventWindow::OnClosed();
}

// --- In the park

// An open window asks by itself.
void DailyBonusController::OnPause(bool paused) {
  const bool isOpen = ui::WindowManager::Current().IsWindowOpened(DailyBonusWindow::type);
  if (!paused && !isOpen && !_checking.IsRunning()) _checking = Run(CheckAndShowWindow());
}

Task<> DailyBonusController::CheckAndShowWindow() {
  DwDailyBonus& calendar = DwDailyBonus::Current();
  if (calendar.IsDue()) {
    co_await Until([] { return !lobby::TutorialSystem::IsBusy(); });
    co_await calendar.UpdateStatus();
  }
  if (!calendar.Running() || calendar.Now().reward < 1) co_return;
  app::ServiceProvider::userServices->SetShowWOF(false);  // one window that opens by itself is enough
  // Who has just opened a quest is about to press its button. All other windows come after the tide, also
  // those that open in the next frame.
  const auto& windows = ui::WindowManager::Current();
  constexpr auto quest = DwQuestStartWindow::type;
  do co_await EndOfFrame();
  while (!windows.CanOpenWindows() || windows.IsWindowOpened(quest) || windows.WillOpenWindow(quest));
  DailyBonusWindow::Show();
}

}  // namespace sibling::canal

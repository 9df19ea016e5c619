/*
 * Runs the garden's scene. The event's OnChange leads to UpdateData, which draws everything anew
 * and then, if nothing else is going on, continues the tutorial or opens waiting boxes. Merging,
 * opening and buying take time, so each holds a flag while it lasts. A merge puts off the drawing,
 * and an opening puts off the tutorial and further boxes; both call UpdateData when they are done,
 * after their flag has been released.
 */
#include "PlantsEventWindow.h"

#include <algorithm>

#include "engine/During.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowManager.h"

namespace events::garden {

using namespace engine;
using framework::Locale;

REGISTER(PlantsEventWindowPrizeView)
REGISTER(PlantsEventWindowChestButton)
REGISTER(PlantsEventWindow)

// --- The store

std::string PlantsEventWindowPrizeView::Show(int64_t coins) {
  const PlantsConfig& now = TheEvent().Now();
  // An unknown limit of 0 would divide by zero, and the bar is never more than full.
  progressbar->SetValue(now.maxReward > 0 ? std::min(float(coins) / float(now.maxReward), 1.f) : 0);
  activeState->SetActive(TheEvent().CanCollect());
  disabledState->SetActive(!TheEvent().CanCollect());
  return ui::Number(coins) + "/" + ui::Number(now.maxReward);
}

void PlantsEventWindowPrizeView::UpdateData() {
  UpdateCoins(TheEvent().CurrentReward(), 1);
  notEnoughRewardLabel->SetText(
      ui::TextWith("plants_bonus_hint", {{"minCoins", TheEvent().Now().minCoinsToCollect}}));
}

void PlantsEventWindowPrizeView::UpdateCoins(int64_t newReward, float time) {
  // The next count starts from where this one was heading.
  const int64_t from = std::exchange(_prevReward, newReward);
  // The text is made anew for each part of the time, and Show moves the bar along with it. It
  // stays empty once the event is over.
  progressLabel->Animate(
      [=, this](float part) { return TheEvent().Running() ? Show(Mix(from, newReward, part)) : ""; }, nullptr,
      time);
}

void PlantsEventWindowPrizeView::CollectReward() { TheEvent().CollectReward(*collectButton); }

// --- The free box

void PlantsEventWindowChestButton::UpdateData() {
  const PlantsConfig& now = TheEvent().Now();
  viewController->SetActive(now.CountBoxes() > 0);
  countRoot->SetActive(now.CountBoxes() > 1);
  countLabel->SetText(std::to_string(now.CountBoxes()));
  // When the time is up the server is asked, as it decides about the new box.
  if (now.nextBox.Left() > 0)
    timer->StartTimer(now.nextBox, [] { TheEvent().RequestConfig(); });
  else
    timer->DisableTimer();
}

// --- The scene

Task<> PlantsEventWindow::Open() {
  for (const auto& object : disableWhileLoading) object->SetActive(false);
  loading->SetActive(false);
  co_await OpenDisplay();
  // The event may have ended while the display opened. Otherwise the scene is filled before it is
  // shown.
  if (TheEvent().Running()) Draw();
  co_await ShowSceneContent("plants.show", 0.2);
  _connections += TheEvent().OnChange.Connect([this] { UpdateData(); });
  _connections += TheEvent().OnBusyChange.Connect([this] { Shield(); });
  Shield();  // somebody who has left in the middle of something may be back
  // Catches up with changes from before the connections were made.
  UpdateData();
  Run(TheEvent().KeepUpToDate());
  Run(ShowCoins());
}

void PlantsEventWindow::Draw() {
  timer->StartTimer(TheEvent().Now().endIn);
  fieldView->UpdateData(!tutorialController->CanStartTutorial());
  inventoryView->UpdateData();
  prizeView->UpdateData();
  chestButton->UpdateData();
}

// What is new is seen once a merge has been.
void PlantsEventWindow::UpdateData() {
  // A merge calls this again at its end, so nothing is lost by leaving here.
  if (_isMerging || IsLeaving()) return;
  if (!TheEvent().Running()) {
    Run(Leave(Locale::GetText("plants_over_title"), Locale::GetText("plants_over")));
    return;
  }
  Draw();
  if (_isOpening) return;
  ShowTutorial();
  if (!_chestsOpenThemselves || tutorialController->CanStartTutorial()) return;
  // Only the first update may also open a free box; later ones leave it to the player's tap.
  Run(OpenChests(std::exchange(_isFirstUpdate, false)));
}

// A step that goes on stays as it is.
void PlantsEventWindow::ShowTutorial() {
  const int step = TheEvent().Now().tutorStep;
  // The new step is stored in either case. The same step starts again if it was stopped, as
  // happens when boxes are opened.
  if (std::exchange(_tutorStep, step) == step && tutorialController->InProgress()) return;
  tutorialController->StopTutorial();
  tutorialController->StartTutorial();
}

// The store counts the coins that come, and after a while they are seen to rise from the plants.
Task<> PlantsEventWindow::ShowCoins() {
  constexpr int interval = 5;  // seconds
  // The wait is part of the loop's head, so each continue also waits five seconds before the next
  // look.
  for (;; co_await Seconds(interval)) {
    if (!TheEvent().Running()) continue;
    const int64_t now = TheEvent().CurrentReward(), most = TheEvent().Now().maxReward;
    if (now >= most) continue;
    // At 90 coins a minute this is 7, as the half is cut off. Each round starts from the true
    // reward, so such losses don't add up.
    const int64_t grown = TheEvent().CoinsSpeed() * interval / 60;
    prizeView->UpdateCoins(std::min(now + grown, most), float(interval));
    fieldView->PlayCoinAnimation(interval);
  }
}

void PlantsEventWindow::MovePlant(int level, int from, int to) {
  if (to != PlantsConfig::inventoryId) ui::AudioPlayer::PlayOneShot(putPlantSound);
  TheEvent().MovePlant(level, from, to);
}

Task<> PlantsEventWindow::Upgrade(int level, int place) {
  if (_isMerging || TheEvent().IsBusy()) co_return;
  {
    // The flag must be gone before UpdateData is called below, which would otherwise return at
    // once.
    const During merging(_isMerging);
    co_await Merge(level, place);
  }
  UpdateData();
}

Task<> PlantsEventWindow::Merge(int level, int place) {
  // Asked before the merge, because afterwards the new level may already be known.
  const bool isNew = !TheEvent().Now().IsPlantKnown(level + 1);
  const auto merge = co_await TheEvent().UpgradePlant(level, place);
  if (!merge) co_return;
  co_await mergeAnimationController->Play(*merge, level);
  // The event may have ended during the animation.
  if (!TheEvent().Running()) co_return;
  Draw();
  if (place != PlantsConfig::inventoryId) fieldView->Cell(place).Plant().Get()->Play("upgrade");
  if (!isNew) co_return;
  co_await Seconds(0.8);
  co_await newPlantView->Show(level + 1);
}

// --- Boxes

static bool IsAnyWindow() {
  // Windows that are still waiting to open count too, so a box doesn't slip in between two of
  // them.
  const auto& windows = ui::WindowManager::Current();
  return windows.IsAnyWindowOpened() || windows.WillOpenAnyWindow();
}

void PlantsEventWindow::TryOpenChest() {
  if (!_isOpening) Run(OpenChests(true));
}

// Returns 0 when there is nothing to open. The free box has the lowest type, so it is found only
// when no better one waits.
int PlantsEventWindow::FindBox(bool openFreeChest) {
  const int type = TheEvent().Running() ? TheEvent().Now().GetBoxToOpen() : 0;
  return type == FREE_BOX_ID && !openFreeChest ? 0 : type;
}

// One after the other. The tutorial goes on once the player has seen what was in its own.
Task<> PlantsEventWindow::OpenChests(bool openFreeChest) {
  // Leaving without UpdateData matters: that calls this method again, and the two would go round
  // without end.
  if (FindBox(openFreeChest) == 0) co_return;
  {
    const During opening(_isOpening);
    co_await Until([] { return !IsAnyWindow(); });
    tutorialController->StopTutorial();
    // The leave to open a free box is spent on the first look. With a gold and a free one waiting,
    // a tap opens the gold one and the free one stays.
    while (const int type = FindBox(std::exchange(openFreeChest, false))) {
      // If this brings false, the rest waits, and updates open no more boxes by themselves until
      // the player opens one.
      _chestsOpenThemselves = co_await openChestView->OpenChest(type);
      if (!_chestsOpenThemselves) break;
    }
  }
  UpdateData();
}

// What was bought is there once the server tells so. It is opened when the player has been thanked.
Task<> PlantsEventWindow::Buy(std::string productId) {
  if (_isBuying) co_return;
  auto sale = TimedEvent::Sale::None;
  {
    const During buying(_isBuying);
    Shield();
    sale = co_await TheEvent().Buy(std::move(productId), "Plants", "PlantsEventWindow");
  }
  Shield();
  // Without a sale the window stays open, so the player can choose again.
  if (sale != TimedEvent::Sale::None) buyChestWindow->Close();
}

}  // namespace events::garden

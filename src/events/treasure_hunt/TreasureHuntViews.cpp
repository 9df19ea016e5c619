/*
 * Fills and moves the smaller parts of the hunt's window: rewards, the chest, the sun with its
 * timer and the rules. Each view is given the state or the callbacks it needs and keeps only what
 * it uses later, such as the sum on the label or the running fortune. Those that appear for a
 * while switch their own object on and off, and the ones that return a task end when their
 * animation is over, so a caller can wait for them.
 */
#include "TreasureHuntViews.h"

#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "ui/flights/SplineAnimation.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextRunnerExtension.h"
#include "ui/texts/TextWith.h"

namespace events::treasure_hunt {

using namespace engine;
using framework::Locale;

REGISTER(TreasureHuntWindowLevelRewardView)
REGISTER(TreasureHuntWindowLevelCompleteView)
REGISTER(TreasureHuntWindowNotEnoughStepsWindow)
REGISTER(TreasureHuntFigureRewardView)
REGISTER(TreasureHuntChestView)
REGISTER(TreasureHuntFastFortune)
REGISTER(TreasureHuntInfoWindow)

// --- The level's reward

void TreasureHuntWindowLevelRewardView::ShowData(const TreasureHuntEventLevel& level) {
  levelLabel->SetText(Locale::GetText("level") + " " + std::to_string(level.levelNumber));
  _coins = level.levelReward.coins;
  coinsLabel->SetValue(ui::Number(_coins));
  boosterView->ShowData(level.levelReward.booster);
}

void TreasureHuntWindowLevelRewardView::AddCoins(int64_t coins) {
  // The sum is raised at once while the label still counts for 0.6 seconds. With 100 shown and two
  // finds of 50, the second count runs from 150 to 200, wherever the first one has got to.
  ui::TextRunnerExtension::Animate(coinsLabel, _coins, _coins + coins, nullptr, 0.6f);
  _coins += coins;
}

void TreasureHuntWindowLevelCompleteView::Open(const TreasureHuntEventLevel& level) {
  // The view is used again for each level, so the mark of the last one has to go.
  _isCollected = false;
  levelLabel->SetText(ui::TextWith("th_level_achieved", {{"0", int64_t(level.levelNumber)}}));
  rewardLabel->SetText(ui::Number(level.levelReward.coins));
  fastFortuneLabel->SetText(ui::Number(level.levelReward.fastFortune));
  fastFortuneView->SetActive(level.levelReward.fastFortune > 0);
  boosterView->ShowData(level.levelReward.booster);
  Owner().SetActive(true);
  if (alignObjects) alignObjects->ForceAlign();
}

// --- No spade is left

void TreasureHuntWindowNotEnoughStepsWindow::Show(bool hasPromo, std::function<void()> buy,
                                                  std::function<void()> cancel) {
  _buy = std::move(buy);
  _cancel = std::move(cancel);
  openPromoButton->SetActive(hasPromo);
  Owner().SetActive(true);
}
void TreasureHuntWindowNotEnoughStepsWindow::Buy() {
  // Closes before it calls, so the callback finds the window shut and may show it again.
  Owner().SetActive(false);
  Fire(_buy);
}
void TreasureHuntWindowNotEnoughStepsWindow::Cancel() {
  Owner().SetActive(false);
  Fire(_cancel);
}

// --- A figure's reward

Task<> TreasureHuntFigureRewardView::Show(int64_t reward, Vector3 place) {
  constexpr float farthest = 2.3f;  // from the middle, so that an upright phone shows all of it
  rewardLabel->SetText("+" + ui::Number(reward));
  // Only the sideways place is limited: x = 3.1 becomes 2.3 and x = -3 becomes -2.3, while y stays
  // as it is.
  Owner().transform.SetWorldPosition(Vector2{std::clamp(place.x, -farthest, farthest), place.y});
  Owner().transform.SetScale(0);
  Owner().SetActive(true);
  // Not awaited: the growing is part of animationDuration and doesn't add to it.
  Tween::Scale(Owner(), 1, 0.3).SetEase(Ease::OutBack);
  co_await Seconds(animationDuration);
  Owner().SetActive(false);
}

// --- The chest

void TreasureHuntChestView::ShowData(const std::optional<TreasureHuntChest>& chest,
                                     std::function<void()> tryOpen) {
  _tryOpen = std::move(tryOpen);
  Owner().SetActive(chest.has_value());
  // Without a chest the view is hidden and the labels keep their old text, as there is no price to
  // read.
  if (!chest) return;
  price->Show(chest->price.currency, chest->price.value);
  stepsLabel->SetText("×" + std::to_string(chest->stepsCount));
}

void TreasureHuntChestView::ShowOpen(bool isOpen) {
  closed->SetActive(!isOpen);
  opened->SetActive(isOpen);
}

Task<> TreasureHuntChestView::Launch(std::vector<Vector3> places) {
  ShowOpen(true);
  Tween last;
  for (const Vector3& place : places) {
    SceneObject& item = flyItem->Clone(Owner());
    item.SetActive(true);
    const Vector2 from = opened->transform.WorldPosition().Flat();
    // The item is held by a Ref and checked at the end of its flight, since it may have been
    // destroyed on the way, for example together with the view.
    last = ui::SplineAnimation::Animate(item, from, place.Flat(), flyDuration, true, true,
                                        Tween::Space::World, [item = Ref<SceneObject>(&item)] {
                                          if (item) item->Destroy();
                                        });
  }
  // All flights start in the same loop and take equally long, so waiting for the last one is
  // enough before the chest closes.
  co_await last;
  ShowOpen(false);
}

// --- The sun

void TreasureHuntFastFortune::TryShow(const TreasureHuntEventConfig& now) {
  if (Owner().IsActive() && now.level && now.level->levelFinished) return;  // it goes by HideOnWin
  const bool isOver = !now.level || now.level->levelFinished || !now.fastFortune.CanBeWon();
  // Hides the sun when there is nothing to win, and leaves one that is already up as it is. Only a
  // sun that was hidden gets past this line, so repeated calls neither restart the timer nor play
  // the sound again.
  if (isOver || Owner().IsActive()) return Owner().SetActive(!isOver);
  _fortune = now.fastFortune;
  const std::string coins = ui::ShortNumber(_fortune.coins);
  coinsLabel->SetText(coins);
  // The duration is in seconds and the text wants whole minutes: 300 gives 5, and 90 gives 1.
  hintLabel->SetText(ui::TextWith("th_fastf_descr", {{"0", int64_t(_fortune.duration / 60)}, {"1", coins}}));
  Owner().SetActive(true);
  timer->StartTimer(_fortune.endIn, IfAlive(this, [this] { Owner().SetActive(false); }));
  if (openSound) ui::AudioPlayer::PlayOneShot(openSound, ui::Channels::Fx);
  badge->transform.SetScale(0);
  Tween::Scale(*badge, 1, 0.5).SetEase(Ease::OutBack);
  ShowHint();
}

void TreasureHuntFastFortune::OnUpdate() {
  // The badge climbs as time runs out: with 150 of 600 seconds left it stands at three quarters of
  // climb. A duration of zero counts as no time left, which avoids the division and puts it at the
  // top.
  const double left = _fortune.duration > 0 ? _fortune.endIn.Left() / _fortune.duration : 0;
  badge->transform.SetPosition(Vector2{0, climb * float(1 - std::clamp(left, 0., 1.))});
}
// A hint left on would make ShowHint do nothing when the sun next appears.
void TreasureHuntFastFortune::OnDisable() { hint->SetActive(false); }

Task<> TreasureHuntFastFortune::HideOnWin() {
  if (!Owner().IsActive()) co_return;
  // Stopped first, as the end of the timer would switch the object off in the middle of the
  // animation.
  timer->StopTimer(false);
  co_await Tween::Sequence(
      {Tween::Scale(*badge, 1.5f, 0.3).SetEase(Ease::OutBack), Tween::Scale(*badge, 0, 0.25)});
  Owner().SetActive(false);
}

void TreasureHuntFastFortune::ShowHint() {
  // While the hint is up a further call is ignored, so two waits of 4 seconds never overlap and
  // the first can't cut the second short.
  if (!hint->IsActive()) Run(ExplainForAWhile());
}
Task<> TreasureHuntFastFortune::ExplainForAWhile() {
  hint->SetActive(true);
  co_await Seconds(4);
  hint->SetActive(false);
}

// --- The rules

void TreasureHuntInfoWindow::Open(const TreasureHuntEventConfig& now) {
  // The rules can be opened without a chest on offer; the text then gets 0 cells.
  const int64_t cells = now.chest ? now.chest->stepsCount : 0;
  chestDescription->SetText(ui::TextWith("th_info_desc_7", {{"0", cells}}));
  pages->Open();
}

}  // namespace events::treasure_hunt

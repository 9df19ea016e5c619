/*
 * Draws the pieces of the puzzle window: packs, wheel, toys, reward panel and chest. GatchaWindow
 * fills them with data and awaits the tasks of those that animate or wait for the player. Input
 * goes the other way: Hurry and Collect set a flag that such a task watches, and a purchase is
 * passed up to the window. The bank banner stands apart and draws from its own Update.
 */
#include "GatchaWindowViews.h"

#include <algorithm>

#include "GatchaWindow.h"
#include "app/shop/IPurchases.h"
#include "engine/Finally.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/ShortNumber.h"

namespace events::gatcha {

using namespace engine;
using ui::AudioPlayer;

REGISTER(GatchaWindowBuyView)
REGISTER(GatchaWindowWheelSector)
REGISTER(GatchaWindowWheel)
REGISTER(GatchaWindowPuzzleView)
REGISTER(GatchaWindowPuzzleCompleteView)
REGISTER(GatchaWindowChestView)
REGISTER(GatchaEventBankBanner)

// --- A pack

void GatchaWindowBuyView::Show(const app::BankCard& card, bool isActive) {
  _productId = card.productId;
  moneyLabel->SetText(ui::Number(card.coins));
  priceLabel->SetText(app::IPurchases::Current().PriceOf(card));
  percentageLabel->SetText("+" + std::to_string(card.plusPercentage) + "%");
  buyButton->SetActive(isActive);
  buyButtonDisabled->SetActive(!isActive);
}

void GatchaWindowBuyView::BuyItem() { Owner().FindAbove<GatchaWindow>()->BuyItem(_productId); }

// --- The wheel

void GatchaWindowWheelSector::Show(size_t icon) {
  for (size_t i = 0; i < icons.size(); ++i) icons[i]->SetActive(i == icon);
}

bool GatchaWindowWheel::ShowData(const GatchaConfig& now) {
  const std::vector<int>& balance = now.wheel.balance;
  // The result has to be on the wheel, since MakeSpin picks among the sectors that hold it and
  // needs at least one.
  if (balance.size() != sectors.size() || !std::ranges::count(balance, now.wheel.result)) return false;
  for (size_t i = 0; i < sectors.size(); ++i) {
    const auto puzzle = std::ranges::find(now.puzzles, balance[i], &PuzzleInfo::id);
    if (balance[i] != 0 && puzzle == now.puzzles.end()) return false;
    // Icon 0 is the blank one and the others follow the order of the puzzles: with puzzle ids 5
    // and 7, a sector of 7 gets icon 2.
    sectors[i]->Show(balance[i] == 0 ? 0 : size_t(puzzle - now.puzzles.begin()) + 1);
  }
  winView->SetActive(false);
  blankView->SetActive(false);
  return true;
}

Task<> GatchaWindowWheel::MakeSpin(WOFInfo wheel) {
  // Several sectors may hold the result: with a balance of 0, 3, 0, 5 and a result of 0, sectors 0
  // and 2 fit and chance picks one.
  std::vector<int> fitting;
  for (size_t i = 0; i < wheel.balance.size(); ++i)
    if (wheel.balance[i] == wheel.result) fitting.push_back(int(i));
  _isInHurry = false;
  wheelRotator->SetSectors(sectors.size());
  co_await wheelRotator->RotateToSector(fitting[size_t(GetWorld().random.Range(0, int(fitting.size())))]);
  const bool hasWon = wheel.result > 0;
  if (hasWon) AudioPlayer::PlayOneShot(winSound);
  (hasWon ? winView : blankView)->SetActive(true);
  // A Hurry during the turn has already set the flag, so this pause then ends at once.
  co_await UntilOrAfter(winAnimLength, [this] { return _isInHurry; });
}

void GatchaWindowWheel::Hurry() {
  _isInHurry = true;
  wheelRotator->Slowdown();
}

// --- A toy

// Where the server wants more parts than the toy has, one stands for several.
size_t GatchaWindowPuzzleView::CountParts(const PuzzleInfo& puzzle) const {
  // Rounding down leaves the toy unfinished until the goal is reached: 4 parts at 7 of 10 show 2.
  // The clamp keeps the count within the parts, and a goal of 0 shows none instead of dividing by
  // it.
  return puzzle.goal > 0
             ? parts.size() * size_t(std::clamp(puzzle.progress, 0, puzzle.goal)) / size_t(puzzle.goal)
             : 0;
}

void GatchaWindowPuzzleView::ShowData(const PuzzleInfo& puzzle) {
  _progress = puzzle.progress;
  titleLabel->SetText(puzzle.title);
  moneyLabel->SetText(ui::Number(puzzle.rewardMoney));
  progressLabel->SetText(std::to_string(puzzle.progress) + "/" + std::to_string(puzzle.goal));
  readyState->SetActive(puzzle.isClaimed);
  inProgressState->SetActive(!puzzle.isClaimed);
  toy->SetActive(!puzzle.isClaimed);
  for (size_t i = 0; i < parts.size(); ++i) {
    parts[i]->SetActive(i < CountParts(puzzle));
    parts[i]->transform.SetScale(1);
  }
}

Task<> GatchaWindowPuzzleView::UpdateData(PuzzleInfo puzzle) {
  // This and the list of added parts have to be taken before ShowData, which stores the new
  // progress and switches the parts on.
  const bool isMore = puzzle.progress > _progress;
  std::vector<Ref<SceneObject>> added;
  for (size_t i = 0; i < CountParts(puzzle); ++i)
    if (!parts[i]->IsActive()) added.push_back(parts[i]);
  ShowData(puzzle);
  if (!isMore) co_return;
  // All shrink to nothing first, so that the later ones stay unseen until their turn.
  for (const auto& part : added) part->transform.SetScale(0);
  for (const auto& part : added) {
    AudioPlayer::PlayOneShot(puzzleAnimSound);
    co_await Tween::Scale(*part, 1, animLength).SetEase(Ease::OutBack);
  }
}

Task<> GatchaWindowPuzzleView::WalkTo(Ref<SceneObject> goal) {
  constexpr int steps = 5;
  constexpr float stepLength = 0.16f, hop = 0.35f;  // seconds, units
  const Vector3 home = toy->transform.Position(), from = toy->transform.WorldPosition();
  const Vector3 way = goal->transform.WorldPosition() - from;
  // Puts the toy back however the walk ends, also when the task is dropped halfway. It holds the
  // toy itself, since the view may be gone by then.
  const Finally end([toy = toy, home] {
    if (!toy) return;
    toy->transform.SetPosition(home);
    toy->transform.SetScale(1);
  });
  for (int i = 0; i < steps; ++i) {
    AudioPlayer::PlayOneShot(stepSound);
    co_await Tween::Run(*toy, stepLength, [=, this](float part) {
      const float passed = (float(i) + part) / steps;
      // The factor 4 * part * (1 - part) is 0 at both ends of a step and 1 in its middle, so each
      // step is an arc as high as hop. Halfway through the third step passed is 0.5 and the scale
      // 0.75.
      toy->transform.SetWorldPosition(
          {from.x + way.x * passed, from.y + way.y * passed + hop * 4 * part * (1 - part), from.z - 1});
      toy->transform.SetScale(1 - 0.5f * passed);
    });
  }
}

// --- Rewards

void GatchaWindowPuzzleCompleteView::ShowData(size_t picture, const std::string& title, int64_t coins) {
  // Has to be cleared for each reward, or the last Collect would let WaitForCollect return at
  // once.
  _isCollected = false;
  for (size_t i = 0; i < pictures.size(); ++i) pictures[i]->SetActive(i == picture);
  titleLabel->SetText(title);
  moneyLabel->SetText(ui::Number(coins));
  AudioPlayer::PlayOneShot(openSound);
  Owner().SetActive(true);
}

Task<> GatchaWindowPuzzleCompleteView::WaitForCollect() {
  co_await Until([this] { return _isCollected; });
}

void GatchaWindowChestView::ShowData(const GatchaConfig& now) {
  moneyLabel->SetText(ui::Number(now.rewardMoney));
  for (size_t i = 0; i < keys.size(); ++i)
    keys[i]->SetActive(i < now.puzzles.size() && now.puzzles[i].isClaimed);
  closed->SetActive(!now.isClaimed);
  open->SetActive(now.isClaimed);
}

void GatchaEventBankBanner::Update(const GatchaConfig& now) {
  moneyLabel->SetText(ui::ShortNumber(now.rewardMoney));
}

}  // namespace events::gatcha

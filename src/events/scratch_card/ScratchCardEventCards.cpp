/*
 * Draws the parts of the scratch card window: cards for sale, the places of the card in play, its
 * reward, and the box that chests fill. State comes in through the ShowData methods, and presses
 * go up to the ScratchCardEventWindow above. Each view compares the new state with what it showed
 * last and animates only the difference; a first showing goes straight to the end result. The
 * active card view passes its data on to its places and, once the card can be claimed, to the
 * reward view.
 */
#include "ScratchCardEventCards.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "ScratchCardEventWindow.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextRunnerExtension.h"

namespace events::scratch_card {

using namespace engine;
using framework::Locale;
using ui::AudioPlayer;
using RewardType = CellReward::RewardType;

REGISTER(ScratchCardEventWindowCardView)
REGISTER(ScratchCardScratchPlace)
REGISTER(ScratchCardEventWindowCardRewardView)
REGISTER(ScratchCardEventWindowActiveCardView)
REGISTER(ScratchCardEventWindowRewardView)

static void PlaySound(const Ref<AudioClip>& sound) {
  if (sound) AudioPlayer::PlayOneShot(sound, ui::Channels::Fx);
}

// --- A card for sale

void ScratchCardEventWindowCardView::ShowData(const ScratchCardEventConfig& now) {
  const auto card = std::ranges::find(now.cards, type, &ScratchCardData::type);
  // A kind that isn't on offer hides its whole view; the labels keep their old text.
  Owner().SetActive(card != now.cards.end());
  if (card == now.cards.end()) return;
  priceLabel->SetText(std::to_string(card->price));
  moneyLabel->SetText(ui::Number(card->money));
}

void ScratchCardEventWindowCardView::Buy() { Owner().FindAbove<ScratchCardEventWindow>()->Buy(type); }

// --- A place

static std::string TextOf(const CellReward& reward) {
  switch (reward.type) {
    case RewardType::coins:
      return framework::LocaleExtension::GetNumberToTextWithLetters(Locale::CurrentLocale(), reward.ammo);
    case RewardType::box:
      // The icon alone stands for one chest; three are written as "×3".
      return reward.ammo > 1 ? "×" + std::to_string(reward.ammo) : "";
    case RewardType::scale:
      return "×" + std::to_string(reward.ammo);
  }
  return "";
}

void ScratchCardScratchPlace::ShowData(const MapCell& place, double delay) {
  const bool isOpen = place.reward.has_value();
  const auto wasOpen = std::exchange(_isOpen, isOpen);
  // An empty optional equals neither true nor false, so a place that hasn't been shown yet always
  // passes here, while repeated data changes nothing.
  if (wasOpen == isOpen) return;
  if (!isOpen) return animator->Play("Hidden");
  rewardLabel->SetText(TextOf(*place.reward));
  coinsIcon->SetActive(place.reward->type == RewardType::coins);
  chestIcon->SetActive(place.reward->type == RewardType::box);
  // Only a place that was seen covered is uncovered with an animation. On the first showing an
  // open one takes its final look at once.
  if (wasOpen.has_value())
    Run(Uncover(place.chosen, delay));
  else
    animator->Play(place.chosen ? "Scratched" : "Shown");
}

Task<> ScratchCardScratchPlace::Uncover(bool isChosen, double delay) {
  // The sound comes before the delay. ShowAll gives chosen places none, so there it falls together
  // with the scratching.
  if (isChosen) PlaySound(scratchSound);
  if (delay > 0) co_await Seconds(delay);
  animator->SetTrigger(isChosen ? "Scratch" : "Show");
}

void ScratchCardScratchPlace::Choose() {
  if (!IsOpen()) Owner().FindAbove<ScratchCardEventWindow>()->Choose(*this);
}

// --- The reward

void ScratchCardEventWindowCardRewardView::ShowData(const ActiveScratchCard& card) {
  const int64_t coins = card.Coins(), factor = card.Factor(), chests = card.Chests();
  coinsView->SetActive(coins > 0);
  chestView->SetActive(chests > 0);
  // Starts without the factor, which Multiply brings in later: 500 coins and a factor of 3 count
  // up from 500 to 1500. Factor() is at least 1, so the result is never less than what was found.
  coinsLabel->SetValue(ui::Number(coins));
  multiplierLabel->SetText("×" + std::to_string(factor));
  chestLabel->SetText("×" + std::to_string(chests));
  // Multiply leaves this hidden, so it has to come back for the next reward.
  multiplierView->SetActive(true);
  Owner().SetActive(true);
  PlaySound(winSound);
  if (coins > 0) Run(Multiply(coins, factor));
}

Task<> ScratchCardEventWindowCardRewardView::Multiply(int64_t coins, int64_t factor) {
  co_await Seconds(animationDelay);
  SceneObject& flying = multiplierView->Clone(*multiplierView->Parent());
  // Removes the copy however the coroutine ends, also when it is dropped during the flight. The
  // check is for a copy that has already gone.
  const Finally land([flight = Ref<SceneObject>(&flying)] {
    if (flight) flight->Destroy();
  });
  multiplierView->SetActive(false);
  const Vector2 from = multiplierView->transform.Position().Flat(),
                to = coinsLabel->Owner().transform.Position().Flat();
  // One unit above the higher end, which makes the path an arc: from (0, 0) to (4, 2) it passes
  // (2, 3).
  const Vector2 middle{(from.x + to.x) / 2, std::max(from.y, to.y) + 1};
  co_await Tween::MoveAlong(flying, {from, middle, to}, flyAnimLength).SetEase(Ease::InQuad);
  flying.SetActive(false);
  ui::TextRunnerExtension::Animate(coinsLabel, coins, coins * factor);
}

void ScratchCardEventWindowCardRewardView::ClaimReward() {
  Owner().FindAbove<ScratchCardEventWindow>()->ClaimScratches();
}

// --- The card in play

static void ShowAll(const std::vector<Ref<ScratchCardScratchPlace>>& views,
                    const std::vector<MapCell>& places, double delay) {
  // Views without a place are hidden, and places beyond the last view aren't drawn. The player's
  // own places open at once, the others after the delay.
  for (size_t i = 0; i < views.size(); ++i) {
    views[i]->Owner().SetActive(i < places.size());
    if (i < places.size()) views[i]->ShowData(places[i], places[i].chosen ? 0 : delay);
  }
}

void ScratchCardEventWindowActiveCardView::ShowData(const ActiveScratchCard& card) {
  const Color color = card.type == CardType::silver ? silverColor
                      : card.type == CardType::gold ? goldColor
                                                    : royalColor;
  for (const auto& frame : frames) frame->color = color;
  ShowAll(mapCells, card.map, uncoverDelay);
  ShowAll(multipliers, card.multipliers, uncoverDelay);
  // A card that can be claimed has had its places scratched too, though it is no longer in gold
  // mode.
  const bool isScratched = card.IsGoldMode() || card.canClaim;
  goldBlock->SetActive(!isScratched);
  hintLabel->SetText(card.canClaim ? "" : Locale::GetText(isScratched ? "scratch_pick" : "scratch_rub"));

  const bool isNew = std::exchange(_isNew, false);
  // The list of stars doubles as the mark that the lines have been started, so later updates don't
  // draw them again. Stars are joined in the order of the cells, not in that of the player's
  // choice.
  if (isScratched && _stars.empty()) {
    for (size_t i = 0; i < std::min(mapCells.size(), card.map.size()); ++i)
      if (card.map[i].chosen) _stars.push_back(&mapCells[i]->Owner());
    // _drawn runs from 0 to the number of lines, and OnUpdate reads it. A card that was already
    // scratched when the view opened gets its lines without delay.
    const double seconds = isNew ? 0 : lineDuration * float(lines.size());
    Tween::Value(*this, &ScratchCardEventWindowActiveCardView::_drawn, float(lines.size()), seconds)
        .SetDelay(isNew ? 0 : uncoverDelay);
  }
  if (!card.canClaim)
    rewardView->Owner().SetActive(false);
  else if (!std::exchange(_hasReward, true))
    Run(ShowReward(card, isNew ? 0 : rewardDelay));
}

// Takes the card by value, since the caller's reference may be gone after the wait.
Task<> ScratchCardEventWindowActiveCardView::ShowReward(ActiveScratchCard card, double delay) {
  if (delay > 0) co_await Seconds(delay);
  rewardView->ShowData(card);
}

// The stars change places when the screen is turned.
void ScratchCardEventWindowActiveCardView::OnUpdate() {
  for (size_t i = 0; i < lines.size(); ++i) {
    const float part = std::clamp(_drawn - float(i), 0.f, 1.f);
    lines[i]->Owner().SetActive(part > 0 && i + 1 < _stars.size());
    if (!lines[i]->Owner().IsActive()) continue;
    const Vector2 from = _stars[i]->transform.Position().Flat();
    const Vector2 way = (_stars[i + 1]->transform.Position().Flat() - from) * part;
    Transform& line = lines[i]->Owner().transform;
    // The line is centred on the stretch drawn so far. For stars at (0, 0) and (6, 8) and a part
    // of 0.5 the way is (3, 4): centre (1.5, 2), length 5, about 53 degrees.
    line.SetPosition(from + way / 2);
    line.SetAngle(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    lines[i]->size.x = std::hypot(way.x, way.y);
  }
}

// Puts everything back so that the next ShowData counts as a first showing. The tween ends before
// _drawn is cleared, or it would go on writing to it.
void ScratchCardEventWindowActiveCardView::OnDisable() {
  for (const auto* const views : {&mapCells, &multipliers})
    for (const auto& view : *views)
      if (view) view->Forget();
  _stars.clear();
  Tween::KillAll(*this);
  _drawn = 0;
  _isNew = true;
  _hasReward = false;
  if (rewardView) rewardView->Owner().SetActive(false);
}

// --- The box

void ScratchCardEventWindowRewardView::ShowData(const ScratchCardBox& box) {
  rewardLabel->SetText(ui::Number(box.reward));
  const int won = std::clamp(box.has, 0, int(chests.size()));
  // The first time there is no count to compare with, so the chests already won appear without
  // flying.
  const int before = std::exchange(_chestsWon, won).value_or(won);
  // The same count again must not cut off chests that are still on their way.
  if (won == before && _flight.IsRunning()) return;
  _flight.Stop();
  flyingChest->SetActive(false);
  // If the count grows from 2 to 4, 2 stay on show and AddChests brings the others one by one. If
  // it falls, the new count is shown at once.
  ShowCount(before < won ? before : won, box);
  if (before < won) _flight = Run(AddChests(before, box));
}

void ScratchCardEventWindowRewardView::ShowCount(int won, const ScratchCardBox& box) {
  for (int i = 0; i < int(chests.size()); ++i) {
    chests[size_t(i)]->SetActive(i < won);
    chests[size_t(i)]->Parent()->SetActive(i < box.need);
  }
  // A box that needs nothing is never full.
  const bool isFull = box.need > 0 && won >= std::min(box.need, int(chests.size()));
  countLabel->SetText(isFull ? "" : std::to_string(won) + "/" + std::to_string(box.need));
  // Heard only when the button appears, so this has to come before it is switched on.
  if (isFull && !collectBtn->IsActive()) PlaySound(showViewSound);
  collectBtn->SetActive(isFull);
}

Task<> ScratchCardEventWindowRewardView::AddChests(int from, ScratchCardBox box) {
  for (int i = from; i < *_chestsWon; ++i) {
    flyingChest->transform.SetWorldPosition(chestSource->transform.WorldPosition().Flat());
    flyingChest->SetActive(true);
    const Vector2 place = chests[size_t(i)]->transform.WorldPosition().Flat();
    co_await Tween::Move(*flyingChest, place, flyAnimLength, Tween::Space::World).SetEase(Ease::InOutQuad);
    flyingChest->SetActive(false);
    // Counts the chest only after it has landed, so the collect button waits for the last one
    // needed.
    ShowCount(i + 1, box);
    PlaySound(appearSound);
  }
}

void ScratchCardEventWindowRewardView::OnDisable() {
  // _chestsWon is kept here, so chests won while the view is off still fly in at the next
  // ShowData.
  if (flyingChest) flyingChest->SetActive(false);
}

}  // namespace events::scratch_card

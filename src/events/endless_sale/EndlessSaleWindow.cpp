/*
 * Shows the head of a chain of sale cards and plays what follows when its first card is taken.
 * Update draws a config, while TakeFirst runs Take, which collects or buys the card, flies its
 * gold, fills the progress bar and moves the row on by one. Take works from the state held before
 * the request, as the event may have a newer one afterwards. _cards holds the views drawn last,
 * and its front is the card that can be taken.
 */
#include "EndlessSaleWindow.h"

#include "engine/Answer.h"
#include "engine/motion/Tween.h"
#include "events/card_pick/MiniGameEvent.h"
#include "ui/flights/SplineAnimation.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/widgets/Rows.h"

namespace events::endless_sale {

using namespace engine;
using ui::AudioPlayer;

REGISTER_EVENT_WINDOW(EndlessSaleWindow, "endlessSale", EndlessSaleWindow::Open())
static const AddEvent<EndlessSale> endlessSale(
    20, {.configuration = "eventEndlessSale.config",
         .bundle = "events/endlesssale/",
         .window = "events/endlesssale/*:EndlessSaleWindow",
         .leftCorner = "events/endlesssale/*:EndlessSaleButton",
         .bankBanner = "events/endlesssale/*:EndlessSaleBankBanner",
         .smallBankBanner = "events/endlesssale/*:EndlessSaleBotBankBanner",
         .openWindow = EndlessSaleWindow::Open,
         .reminder = "endless_sale_endingsoon_reminder",
         .dailyReminder = "endless_sale_everyday_reminder"});

// ChangeCards draws one more than this while the row slides.
static constexpr size_t cardsInRow = 4;

// Leaves out prizeGold, which Take flies to the progress bar by itself.
ui::Rewards EndlessSaleCardReward::All() const {
  ui::Rewards rewards;
  if (coins > 0) rewards.push_back({app::ResourceType::Coins, coins});
  if (booster && booster->duration > 0)
    rewards.push_back({app::ResourceType::X2Exp, booster->duration, booster->xp});
  return rewards;
}

void EndlessSaleWindow::OnOpen() {
  // With 0 here the first Update after opening can't look like a step forward in the chain.
  _cardsLeft = 0;
  goldProgress->goldReward->Owner().SetActive(false);
  goldFlyObject->SetActive(false);
}

// Whoever leaves before the gold's game has flown has it all the same.
void EndlessSaleWindow::OnClosed() {
  EventWindow::OnClosed();
  if (IsPlaying()) card_pick::TheEvent().RequestConfig();
}

void EndlessSaleWindow::Update(const EndlessSaleConfig& now) {
  timer->StartTimer(now.endIn);
  cardsView->SetActive(!now.cards.empty());
  // The sound must be decided before endView is switched on below, or it would never play; later
  // updates find the view active and stay silent.
  if (now.cards.empty() && !endView->IsActive()) AudioPlayer::PlayOneShot(eventCompleteSound);
  endView->SetActive(now.cards.empty());
  goldProgress->Owner().SetActive(now.HasGold());
  goldProgress->Reset(now.prizeGoldUser, now.prizeGoldGoal);
  ShowCards(now.cards, cardsInRow);
  // A chain that has become shorter means a card was taken: going from 10 to 9 activates the new
  // front card, while going from 0 to 10 on opening doesn't.
  const bool isNextOne = now.cards.size() < std::exchange(_cardsLeft, now.cards.size());
  if (isNextOne && !_cards.empty()) _cards.front()->Activate();
}

void EndlessSaleWindow::OnPrices() {
  for (const auto& card : _cards) card->ShowPrice();
}

void EndlessSaleWindow::ShowCards(const Chain& chain, size_t count) {
  const Chain shown(chain.begin(), chain.begin() + ptrdiff_t(std::min(count, chain.size())));
  _cards = ui::ShowRows(cardsParent->Owner(), *cardPrefab, shown,
                        [&](EndlessSaleWindowCard& view, const auto& card) {
                          // The addresses tell the first and last of the cards shown, not of the
                          // whole chain: with ten cards and a count of 4, the fourth is the last.
                          view.ShowData(card, &card == &shown.front(), &card == &shown.back());
                        });
  // Undoes the slide of ChangeCards, which leaves the root one cell to the left.
  cardsRoot->transform.SetPosition(Vector2());
}

// --- A card is taken

void EndlessSaleWindow::TakeFirst() { Play(Take()); }

Task<> EndlessSaleWindow::Take() {
  // Holding the state keeps card, a reference into it, valid through all the waiting below.
  const EndlessSale::State before = TheEvent().GetState();
  const EndlessSaleCardData& card = before->cards.front();
  const bool isTaken = card.free ? co_await TheEvent().Collect(_cards.front()->Button(), card.reward.All())
                                 : co_await BuyCard(card);
  if (!isTaken || !TheEvent().Running()) co_return;
  if (before->HasGold() && card.reward.prizeGold > 0) {
    co_await FlyGold();
    // The amount is the new one, but the goal is the one the bar has shown so far.
    co_await goldProgress->UpdateValue(card.reward.prizeGold, Now().prizeGoldUser, before->prizeGoldGoal);
  }
  co_await ChangeCards(before->cards);
}

// The shop brings a new profile, which may come before the coins have landed.
Task<bool> EndlessSaleWindow::BuyCard(EndlessSaleCardData card) {
  const ui::GivenRewards goods(card.reward.All());
  if (!co_await Buy(card.productId)) co_return false;
  // Turns the end of the flight into something to wait for, so Take goes on only after the rewards
  // have landed.
  const Answer landed;
  goods.Fly(_cards.front()->Button(), landed.Success());
  co_await landed;
  co_return true;
}

Task<> EndlessSaleWindow::FlyGold() {
  SceneObject& flying = *goldFlyObject;
  flying.SetActive(true);
  const Vector2 from = _cards.front()->goldRoot->transform.WorldPosition().Flat(),
                to = goldIcon->transform.WorldPosition().Flat();
  co_await ui::SplineAnimation::Animate(flying, from, to, goldFlyAnimLength, false, true);
  flying.SetActive(false);
}

// The first card goes, and the others move up.
Task<> EndlessSaleWindow::ChangeCards(Chain before) {
  co_await _cards.front()->Collect();
  if (before.size() < 2) co_return;
  // Of five cards drawn, the first is hidden as already taken, and the slide by one cell brings
  // the fifth into view.
  ShowCards(before, cardsInRow + 1);
  _cards.front()->Owner().SetActive(false);
  AudioPlayer::PlayOneShot(cardsMoveAnimSound);
  co_await Tween::MoveX(*cardsRoot, -cardsParent->cellWidth, cardsMoveAnimLength).SetEase(Ease::OutBack);
}

}  // namespace events::endless_sale

/*
 * Resets the cards, turns one for each step of the played game, and at the end marks the winners
 * and turns up the rest. Prepare checks the steps and clears the table before the first pick;
 * OnCardClick hands a closed card to Pick, and ShowStep opens it. OnLastStep then judges the open
 * cards and lets ShowAllCards open the others. All of them rely on a card's value, which is zero
 * while it is closed.
 */
#include "NotreDameBonusGame.h"

#include <algorithm>

#include "engine/World.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::notredame {

REGISTER(NotreDameBonusGameItem)
REGISTER(NotreDameBonusGame)

void NotreDameBonusGameItem::Init() {
  _value = 0;
  animator->Rebind();
}

void NotreDameBonusGameItem::ShowCard(int value, bool isPicked) {
  // The lookup comes before any change, so an unknown value throws and leaves the card closed.
  const auto known = cardsInfo.find(value);
  if (known == cardsInfo.end())
    throw framework::ArgumentError("There is no card with this reward: " + std::to_string(value), "value");
  _value = value;
  face->sprite = known->second;
  number->SetText(std::to_string(value));
  animator->SetTrigger(isPicked ? "bonus_card_pick" : "reveal");
}

// The panel shows the win as a number of bets.
void NotreDameBonusGame::Prepare(const Data& data) {
  const auto& steps = data.played.steps;
  if (steps.size() < 2 || steps.size() > items.size())
    throw framework::ArgumentError("Wrong bonus game data", "steps");
  for (const auto& item : items) item->Init();
  // The last step is the winning value, so a reward of 500 with a last step of 5 gives a bet of
  // 100. The check avoids a division by zero.
  pointsController->Setup(steps.back() > 0 ? data.played.reward / steps.back() : 0);
}

void NotreDameBonusGame::OnCardClick(int card) {
  if (!items.at(size_t(card))->IsShown()) Pick(card);
}

engine::Task<> NotreDameBonusGame::ShowStep(int value, int card) {
  items[size_t(card)]->ShowCard(value, true);
  ui::AudioPlayer::PlayOneShot(turnCardSound);
  co_await engine::Seconds(turnCardAnimationLength);
}

void NotreDameBonusGame::OnLastStep() {
  const int winning = GetPlayed().steps.back();
  pointsController->SetPoints(winning);
  ui::AudioPlayer::PlayOneShot(winSound);
  // This must come before ShowAllCards: afterwards every open card would be judged, also those
  // that the player never turned.
  for (const auto& item : items)
    if (item->IsShown()) item->SetTrigger(item->Value() == winning ? "win_pair" : "not_match");
  ShowAllCards();
}

// What is left of three cards of each value.
void NotreDameBonusGame::ShowAllCards() const {
  // With steps 5, 10, 5, 20, 5 and faces for 5, 10, 15 and 20, this leaves no 5, two 10s, three
  // 15s and two 20s. The max keeps a negative count from becoming a huge size_t.
  std::vector<int> left;
  for (const auto& [value, face] : items.front()->cardsInfo)
    left.insert(left.end(), size_t(std::max<int64_t>(0, 3 - std::ranges::count(GetPlayed().steps, value))),
                value);
  for (const auto& item : items) {
    if (item->IsShown() || left.empty()) continue;
    const auto drawn = left.begin() + GetWorld().random.Range(0, int(left.size()));
    item->ShowCard(*drawn, false);
    // A drawn value leaves the list, so no value is dealt more often than it was left.
    left.erase(drawn);
  }
}

}  // namespace themes::notredame

/*
 * Shows the cards of a level and plays their animations. ShowLevel closes all cards, opens the
 * known end and starts the idle shine; a pick stops the shine and opens that card, then the others
 * can show what they hid, and all fly away. Whether a card is open, kept in _isOpen, decides who
 * shines and who still has something to show.
 */
#include "MiniGameEventCards.h"

#include <algorithm>

#include "MiniGameEventWindow.h"
#include "ui/sound/AudioPlayer.h"

namespace events::card_pick {

using namespace engine;

REGISTER(MiniGameEventWindowCard)
REGISTER(MiniGameEventWindowCardContainer)

void MiniGameEventWindowCard::ChooseCard() { Owner().FindAbove<MiniGameEventWindow>()->TapCard(*this); }

void MiniGameEventWindowCard::ShowClosedCard(const MiniGameEventConfig& now) {
  const bool isGolden = now.IsGolden(now.level), isNextGolden = now.IsGolden(now.level + 1);
  // On the last level neither of the next backs shows, whatever the golden levels say.
  const bool hasNext = now.level < now.levelCount;
  for (const auto& part : normalBack) part->SetActive(!isGolden);
  for (const auto& part : goldenBack) part->SetActive(isGolden);
  nextNormalBack->SetActive(hasNext && !isNextGolden);
  nextGoldenBack->SetActive(hasNext && isNextGolden);
  _isOpen = false;
  animator->Play("Closed");
}

void MiniGameEventWindowCard::ShowContent(const MiniGameEventChoiceReward& reward) {
  _isOpen = true;
  endCard->SetActive(reward.end);
  rewardView->Owner().SetActive(!reward.end);
  if (!reward.end) rewardView->Show(reward.AsReward());
}

void MiniGameEventWindowCard::ShowOpenEnd() {
  // This marks the card as open, so it neither shines nor gets one of the rewards in
  // ShowCouldBeCards.
  ShowContent({.end = true});
  ui::AudioPlayer::PlayOneShot(openEndCardSound);
  animator->SetTrigger("Loose");
}

// The reward is taken by value, because the task may run on after the caller's own is gone. It
// ends after the set duration of the animation it triggered.
Task<> MiniGameEventWindowCard::OpenCard(MiniGameEventChoiceReward reward, bool isPicked) {
  ShowContent(reward);
  if (isPicked) ui::AudioPlayer::PlayOneShot(reward.end ? openEndCardSound : openCardSound);
  animator->SetTrigger(!isPicked ? "Unselected" : reward.end ? "Loose" : "Win");
  co_await Seconds(!isPicked ? couldBeAnimDuration : reward.end ? looseAnimDuration : winAnimDuration);
}

Task<> MiniGameEventWindowCard::FlyAway() {
  animator->SetTrigger("FlyAway");
  co_await Seconds(flyAwayAnimDuration);
}

Task<> MiniGameEventWindowCard::Shine() {
  animator->SetTrigger("PlayShine");
  co_await Seconds(shineAnimDuration);
}

int MiniGameEventWindowCardContainer::NumberOf(const MiniGameEventWindowCard& card) const {
  const auto isIt = [&](const auto& each) { return &*each == &card; };
  // Counted from 1, as the server does with endRewardPosition.
  return int(std::ranges::find_if(cards, isIt) - cards.begin()) + 1;
}

void MiniGameEventWindowCardContainer::ShowLevel(const MiniGameEventConfig& now) {
  for (const auto& card : cards) {
    card->ShowClosedCard(now);
    // A position of 0 fits no card, and then all stay closed.
    if (NumberOf(*card) == now.endRewardPosition) card->ShowOpenEnd();
  }
  // The old loop must end first, or two would make cards shine at once.
  _idle.Stop();
  _idle = Run(Idle());
}

// One closed card after the other.
Task<> MiniGameEventWindowCardContainer::Idle() {
  // Goes round until it is stopped. An open card costs a frame, so the loop still yields when all
  // of them are open.
  for (size_t i = 0;; i = (i + 1) % cards.size())
    if (cards[i]->IsOpen())
      co_await NextFrame();
    else
      co_await cards[i]->Shine();
}

Task<> MiniGameEventWindowCardContainer::ShowSelectedCard(int card, MiniGameEventChoiceReward reward) {
  _idle.Stop();
  co_await cards.at(size_t(card) - 1)->OpenCard(reward, true);
}

Task<> MiniGameEventWindowCardContainer::ShowCouldBeCards(std::vector<MiniGameEventChoiceReward> couldBe) {
  std::vector<TaskHandle> openings;
  // The number of openings so far is also the place of the next reward: if the second of three
  // cards was picked, the first gets couldBe[0] and the third couldBe[1]. Cards without a reward
  // stay closed.
  for (const auto& card : cards)
    if (!card->IsOpen() && openings.size() < couldBe.size())
      openings.push_back(card->Run(card->OpenCard(couldBe[openings.size()], false)));
  // All are already running, so this takes as long as the slowest, not the sum.
  for (const TaskHandle& opening : openings) co_await opening;
}

Task<> MiniGameEventWindowCardContainer::FlyAwayCards() {
  std::vector<TaskHandle> flights;
  for (const auto& card : cards) flights.push_back(card->Run(card->FlyAway()));
  for (const TaskHandle& flight : flights) co_await flight;
}

}  // namespace events::card_pick

/*
 * Lets the player open items until no steps are left, then shows what the rest held, hands over
 * the coins and offers a second try if the server has one. A touch goes from the item through
 * onOpen to OpenItem, which asks the server; Read puts the answer into _now, and the animations
 * show it from there. EndTry either closes the window or leaves the items closed for the next
 * round, whose state Ask has already read.
 */
#include "MysteryPicksMiniGameWindow.h"

#include <algorithm>
#include <numeric>

#include "engine/motion/Tween.h"
#include "events/kit/EventWindow.h"
#include "framework/texts/Locale.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextRunnerExtension.h"
#include "ui/texts/TextWith.h"

namespace events::mini_games {

using namespace engine;
using framework::JsonObject;
using framework::Locale;
using ui::TextRunnerExtension::AnimateWithLetters;

REGISTER(MysteryPicksItem)
REGISTER_EVENT_WINDOW(MysteryPicksMiniGameWindow, "miniGames",
                      MiniGameWindow::Try(MYSTERY_PICKS_MINI_GAME_ID))

// --- One item

void MysteryPicksItem::Reset() {
  _isOpened = false;
  animator->Rebind();
  touch->SetEnabled(true);
}
void MysteryPicksItem::SetOpened(int64_t reward) {
  _isOpened = true;
  _reward = reward;
  touch->SetEnabled(false);
  AnimateWithLetters(rewardLabel, reward, reward);
}
void MysteryPicksItem::ShowOpened(int64_t reward) {
  SetOpened(reward);
  animator->SetTrigger("Opened");
}
Task<> MysteryPicksItem::Open(int64_t reward, bool isChosen) {
  SetOpened(reward);
  animator->SetTrigger(isChosen ? "Open" : "CouldBe");
  co_await Seconds(openAnimLength);
}
void MysteryPicksItem::ShowNewReward(int64_t reward) {
  AnimateWithLetters(rewardLabel, _reward, reward);
  _reward = reward;
}
void MysteryPicksItem::CloseAgain() {
  _isOpened = false;
  touch->SetEnabled(true);
  animator->SetTrigger("Close");
}

// --- All of them

void MysteryPicksMiniGameWindow::Read(const JsonObject& config) {
  const auto read = config.ToObject<MysteryPicksMiniGameConfig>();
  // Without min, more opened items than there are would wrap this unsigned difference round to a
  // huge number.
  const size_t left = items.size() - std::min(read.opened.size(), items.size());
  // The map is sorted by number, so its first and last keys bound all the others.
  const bool isSound = (read.opened.empty() || (read.opened.begin()->first >= 0 &&
                                                read.opened.rbegin()->first < int(items.size()))) &&
                       read.couldBe.size() <= left &&
                       (read.futureRewards.empty() || read.futureRewards.size() == items.size());
  if (!isSound) throw framework::ArgumentError("The game has other items");
  _now = read;
}

void MysteryPicksMiniGameWindow::Begin() {
  flyFX->SetActive(false);
  for (int i = 0; i < int(items.size()); ++i) {
    items[size_t(i)]->Reset();
    // Touches go through Do, so a second one is dropped while an item still opens.
    items[size_t(i)]->onOpen = [this, i] { Do(OpenItem(i)); };
  }
  for (const auto& [id, reward] : _now.opened) items[size_t(id)]->ShowOpened(reward);
  ShowTurns();
  rewardLabel->SetValue(ui::Number(_now.reward));
}

void MysteryPicksMiniGameWindow::ShowTurns() {
  turnsLabel->SetText(_now.stepsCount > 0
                          ? ui::TextWith("th_mystery_pick", {{"value", int64_t(_now.stepsCount)}})
                          : Locale::GetText("th_mystery_pick_done"));
}

Task<> MysteryPicksMiniGameWindow::OpenItem(int id) {
  // Kept now, since Ask lets Read replace _now; the label counts up from it.
  const int64_t before = _now.reward;
  if (!co_await Ask("makeStep", {{"data", JsonObject{{"item_id", id}}}})) co_return;
  closeButton->SetActive(false);
  // Told before the animations, so that OnClosed can still let the coins arrive if the window
  // closes in the middle.
  if (_now.stepsCount == 0) ExpectCoins(_now.reward);
  PlaySound(openItemSound);
  const Ref<MysteryPicksItem> item = items[size_t(id)];
  co_await item->Open(_now.opened.at(id), true);
  co_await FlyToReward(&item->Owner());
  ui::TextRunnerExtension::Animate(rewardLabel, before, _now.reward);
  ShowTurns();
  if (_now.stepsCount == 0) co_await EndTry();
}

Task<> MysteryPicksMiniGameWindow::FlyToReward(Ref<SceneObject> from) {
  PlaySound(coinFlySound);
  flyFX->transform.SetWorldPosition(from->transform.WorldPosition().Flat());
  flyFX->SetActive(true);
  const Vector2 to = rewardLabel->Owner().transform.WorldPosition().Flat();
  co_await Tween::Move(*flyFX, to, flyDuration, Tween::Space::World).SetEase(Ease::InOutQuad);
  flyFX->SetActive(false);
}

Task<> MysteryPicksMiniGameWindow::EndTry() {
  // The coins go to the closed items in order: with 0 and 2 open of four, the first goes to 1 and
  // the second to 3. That works because Open marks its item before its first wait, so the next
  // search passes it.
  auto item = items.begin();
  for (const int64_t coins : _now.couldBe) {
    while ((*item)->IsOpened()) ++item;
    (*item)->Run((*item)->Open(coins, false));
  }
  co_await Seconds(waitAfterCouldBe);

  PlaySound(mixItemsSound);
  co_await HandOver(rewardPanel, _now.reward);
  if (_now.futureRewards.empty()) co_return Close();

  co_await RaiseRewards();
  // A copy, as sorting would break the order by items in _now. The board shows the sum of the best
  // three: 10, 50, 20 and 40 give 110.
  std::vector<int64_t> best = _now.futureRewards;
  const auto third = best.begin() + std::min<ptrdiff_t>(3, std::ssize(best));
  std::ranges::partial_sort(best, third, std::greater());
  PlaySound(tryAgainWindowOpenSound);
  tryAgainWindow->ShowCoins(std::accumulate(best.begin(), third, int64_t()));
  tryAgainWindow->ShowText(ui::TextWith("th_mystery_extended", {{"0", _now.multiplier}}));
  const Price price{_now.tryAgainCurrency, _now.tryAgainPrice};
  if (!co_await OfferSecondTry(tryAgainWindow, price, "Mystery picks mini game")) co_return Close();
  // The items were closed by RaiseRewards, so only the labels have to follow the new round.
  ShowTurns();
  rewardLabel->SetValue(ui::Number(_now.reward));
}

// All see how much more there is before it is hidden again.
Task<> MysteryPicksMiniGameWindow::RaiseRewards() {
  PlaySound(openItemSound);
  for (size_t i = 0; i < items.size(); ++i) items[i]->ShowNewReward(_now.futureRewards[i]);
  co_await Seconds(rewardsFlyDuration);
  PlaySound(mixItemsSound);
  for (const auto& item : items) item->CloseAgain();
}

}  // namespace events::mini_games

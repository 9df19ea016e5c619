/*
 * Plays a climb by dice, in which a server request decides the step and the window then acts it
 * out. Read takes in a state, Begin lays it out without movement, and Roll walks the figure and
 * ends the round in a win, in a fall or not yet. After a request _now is read as the new state, so
 * whatever is needed from before must be copied first.
 */
#include "ReachTheTopMiniGameWindow.h"

#include "engine/motion/Tween.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/Number.h"

namespace events::mini_games {

using namespace engine;

REGISTER(ReachTheTopStairsPlace)
REGISTER_EVENT_WINDOW(ReachTheTopMiniGameWindow, "miniGames", MiniGameWindow::Try(REACH_THE_TOP_MINI_GAME_ID))

static std::string Times(int64_t number) { return "×" + ui::Number(number); }

// --- A place

void ReachTheTopStairsPlace::Reset(int multiplier) {
  multLabel->SetText(Times(multiplier));
  animator->Rebind();
}
void ReachTheTopStairsPlace::Activate() {
  animator->SetBool("isLit", true);
  animator->SetTrigger("Land");
}

// --- The climb

void ReachTheTopMiniGameWindow::Read(const framework::JsonObject& config) {
  // Checked before it is stored, so a config that doesn't fit leaves _now as it was. Begin relies
  // on this when it pairs multipliers with places by index.
  const auto read = config.ToObject<ReachTheTopMiniGameConfig>();
  if (read.multipliers.size() != places.size()) throw framework::ArgumentError("The game has other places");
  _now = read;
}

void ReachTheTopMiniGameWindow::Begin() {
  for (size_t i = 0; i < places.size(); ++i) places[i]->Reset(_now.multipliers[i]);
  figureAnimator->Rebind();
  // Positions count from 1 and 0 is the start, so position n is places[n - 1]. One beyond the top
  // is cut: with Top() 10 and currentPos 12, places[9] is lit.
  const int place = std::min(_now.currentPos, _now.Top());
  if (place > 0) places[size_t(place) - 1]->Activate();
  const SceneObject& stand = place > 0 ? *places[size_t(place) - 1]->stand : *firstPlace;
  figure->transform.SetWorldPosition(stand.transform.WorldPosition().Flat());
  ShowNumbers();
}

void ReachTheTopMiniGameWindow::ShowNumbers() {
  turnsLabel->SetText(ui::Number(_now.stepsCount));
  rewardLabel->SetText(ui::Number(_now.startPrize));
  stopLabel->SetText(ui::Number(_now.PrizeNow()));
  stopButton->SetActive(_now.currentPos > 0 && _now.currentPos < _now.Top() && _now.stepsCount > 0);
}

Task<> ReachTheTopMiniGameWindow::Roll() {
  const int from = _now.currentPos;
  if (!co_await Ask("makeStep", {{"data", framework::JsonObject()}})) co_return;
  // Landing on the top or using the last roll ends the round, as does going beyond.
  const bool isOver = _now.currentPos >= _now.Top() || _now.stepsCount == 0;
  closeButton->SetActive(false);
  stopButton->SetActive(false);
  if (isOver) ExpectCoins(_now.PrizeNow());
  PlaySound(rollDiceSound);
  co_await diceScatter->Dice(_now.roll);
  co_await Walk(from);
  ShowNumbers();
  if (!isOver) co_return;
  // Only a position beyond the top falls; the exact top, or a lower place with no rolls left,
  // wins.
  if (_now.currentPos <= _now.Top()) co_return co_await Win();
  co_await Fall();
  if (_now.tryAgainPrice > 0) co_return co_await OfferAnother();
  co_await Win();
}

// From 3 to 5 it lands on places[3] and places[4], turning off the place behind each time. It
// stops at the top even if the roll goes further, and leaves the rest to Fall.
Task<> ReachTheTopMiniGameWindow::Walk(int from) {
  for (int i = from; i < std::min(_now.currentPos, _now.Top()); ++i) {
    if (i > 0) places[size_t(i) - 1]->Deactivate();
    const ReachTheTopStairsPlace& next = *places[size_t(i)];
    figureAnimator->SetTrigger("Jump");
    PlaySound(figureStepSound);
    co_await Tween::Move(*figure, next.stand->transform.WorldPosition().Flat(), figureStepDuration,
                         Tween::Space::World);
    places[size_t(i)]->Activate();
    co_await Seconds(delayAfterFigureLand);
  }
}

// Off the top, and slowly down.
Task<> ReachTheTopMiniGameWindow::Fall() {
  places.back()->Deactivate();
  const auto move = [this](const Ref<SceneObject>& place, double seconds) {
    return Tween::Move(*figure, place->transform.WorldPosition().Flat(), seconds, Tween::Space::World);
  };
  figureAnimator->SetTrigger("Jump");
  co_await move(skyPlace, figureStepDuration);
  PlaySound(fallSound);
  figureAnimator->SetTrigger("Fall");
  co_await move(firstPlace, fallDuration).SetEase(Ease::InOutSine);
  figureAnimator->SetTrigger("Land");
}

// The server has paid the first prize; for another try it takes it back.
Task<> ReachTheTopMiniGameWindow::OfferAnother() {
  PlaySound(tryAgainWindowOpenSound);
  tryAgainWindow->ShowCoins(_now.TopPrize());
  const Price price{_now.tryAgainCurrency, _now.tryAgainPrice};
  if (co_await OfferSecondTry(tryAgainWindow, price, "Reach the top mini game")) {
    ForgetCoins();
    co_return Begin();
  }
  co_await FlyCoins(rewardIcon);
  Close();
}

Task<> ReachTheTopMiniGameWindow::AskToStop() {
  PlaySound(areYouSureWindowOpenSound);
  // Shows what could still be won, not what is held. If the player goes on, the claim is never
  // sent.
  areYouSureWindow->ShowCoins(_now.TopPrize());
  const bool goesOn = co_await areYouSureWindow->Ask();
  if (goesOn || !co_await Ask("claimReward")) co_return;
  ExpectCoins(_now.PrizeNow());
  ShowNumbers();
  co_await Win();
}

Task<> ReachTheTopMiniGameWindow::Win() {
  PlaySound(winWindowOpenSound);
  winWindow->ShowText(ui::Number(_now.startPrize) + " " + Times(_now.MultiplierNow()));
  co_await HandOver(winWindow, _now.PrizeNow());
  Close();
}

}  // namespace events::mini_games

/*
 * Runs the card game as a loop of question and answer. Prepare stores the first hand and the bet,
 * Deal lays the cards out and opens the choice, Choose sends it, and ShowAnswer either opens the
 * choice again with the new hand or pays through Finish.
 */
#include "GangstersBonusGame.h"

namespace themes::gangsters {

REGISTER(GangstersBonusGame)
REGISTER(GangstersBonusGameChooser)

void GangstersBonusGame::Prepare(const Data& data) {
  _hand = data.Extra().ToObject<GangstersBonusData>();
  _bet = data.Bet();
  // The view adds up the points card by card, so both lists must be equally long.
  if (_hand.cards.empty() || _hand.cards.size() != _hand.rate.size())
    throw framework::FormatError("Wrong bonus game data");
  pointsController->Setup(_bet);
  winFXInPointsPanel->SetActive(false);
  buttons->SetActive(false);
  view->Clear();
}

void GangstersBonusGame::MakeStep() { Choose(1); }
void GangstersBonusGame::Collect() { Choose(0); }

void GangstersBonusGame::Choose(int move) {
  // The buttons stay if the question wasn't accepted, so that the player can try again.
  if (!view->IsBusy() && Ask(move)) buttons->SetActive(false);
}

engine::Task<> GangstersBonusGame::Deal() {
  co_await view->UpdateData(_hand);
  if (_hand.Sum() < GangstersBonusGameView::TARGET_POINTS)
    buttons->SetActive(true);
  else
    Collect();  // there is nothing left to choose
}

// A hand that is full or worse ends the game, and so does an answer without one: the player has taken his.
engine::Task<> GangstersBonusGame::ShowAnswer(int, framework::JsonObject answer) {
  constexpr int full = GangstersBonusGameView::TARGET_POINTS;
  const auto extra = answer.GetObject("extra");
  const auto hand = extra ? extra.GetObject("bonusGame") : nullptr;
  if (hand) {
    _hand = hand.ToObject<GangstersBonusData>();
    co_await view->UpdateData(_hand);
    if (_hand.Sum() < full) co_return buttons->SetActive(true);
  }
  // A sum of 18 pays 18 bets, 24 pays one. If the answer had no hand, the last one counts.
  const int sum = _hand.Sum(), rewardPoints = sum > full ? 1 : sum;
  co_await Run(Finish(sum, rewardPoints));
  FinishGame(rewardPoints * _bet);
}

engine::Task<> GangstersBonusGame::Finish(int points, int rewardPoints) {
  view->PlayGameFinishAnim(points);
  co_await flyingFX->StartRewardAnimationFX(rewardPoints, view->GetPointsPosition(),
                                            pointsController->GetPointsPos());
  pointsController->AddPoints(rewardPoints);
  winFXInPointsPanel->SetActive(true);
}

}  // namespace themes::gangsters

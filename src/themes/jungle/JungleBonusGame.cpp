/*
 * Runs the palm game: Prepare loads the multipliers and any saved progress, ChoosePalm sends a
 * throw to the server through Ask, and ShowAnswer drops the coconut and flies its value to the
 * panel. Throws are counted twice. stepsController loses an item as soon as a throw is asked for,
 * while _stepsToShow falls only after its answer has been shown, and that second count ends the
 * game.
 */
#include "JungleBonusGame.h"

namespace themes::jungle {

REGISTER(JungleBonusGame)
REGISTER(JungleBonusGameChooser)

void JungleBonusGame::Prepare(const Data& data) {
  constexpr int maxSteps = 3;
  _stepsToShow = maxSteps;
  _nextPalm.reset();
  _coins = 0;
  _multipliers = data.GetBonusGameData();
  if (_multipliers.empty()) throw framework::FormatError("A bonus game without palms");
  for (size_t i = 0; i < palms.size(); ++i) {
    const bool isThere = i < _multipliers.size();
    palms[i]->Owner().SetActive(isThere);
    if (isThere) palms[i]->SetData(_multipliers[i]);
  }

  pointsController->Setup(data.Bet());
  if (const auto& left = data.Extra()) {
    _stepsToShow = left.GetInt("jungle.bonusGameStepsLeft", maxSteps);
    _coins = left.GetInt64("jungle.bonusGameReward");
    // The panel counts in bets, not coins: 600 coins saved at a bet of 200 show as 3. A bet of
    // zero would divide by zero.
    if (data.Bet() > 0) pointsController->SetPoints(_coins / data.Bet());
  }
  stepsController->SetItemsCount(_stepsToShow);
  bulletPanelAnimator->SetTrigger("Reset");
  instruction->SetActive(true);
}

void JungleBonusGame::StartGame() {
  if (_stepsToShow <= 0) FinishGame(_coins);
}

void JungleBonusGame::ChoosePalm(int palm) {
  auto& hit = *palms.at(size_t(palm));
  if (hit.locked || stepsController->ItemsCount() == 0) return;
  if (!Ask(palm)) {
    // Only the latest refused choice is kept; ShowAnswer throws it once the answer is there.
    _nextPalm = palm;
    return;
  }
  hit.locked = true;
  hit.Shake();
  stepsController->UseItem();
  bulletPanelAnimator->SetTrigger(stepsController->ItemsCount() > 0 ? "Shot" : "Empty");
  instruction->SetActive(false);
}

engine::Task<> JungleBonusGame::ShowAnswer(int palm, framework::JsonObject answer) {
  _coins = answer.GetInt64("coins");
  const int coconut = answer.GetInt("index", -1);
  // Without an "index" the -1 becomes a huge size_t, so at() throws before anything falls.
  const int64_t multiplier = _multipliers.at(size_t(palm)).at(size_t(coconut));
  const auto place = palms.at(size_t(palm))->DropCoconut(coconut);
  // Emptied before the call, because ChoosePalm may fill it again. This palm is still locked, so a
  // waiting choice of the same palm is dropped.
  if (const auto next = std::exchange(_nextPalm, std::nullopt)) ChoosePalm(*next);
  co_await flyFX->StartRewardAnimationFX(multiplier, place, pointsController->GetPointsPos(), nullptr, 1);
  pointsController->AddPoints(multiplier);
  palms.at(size_t(palm))->locked = false;
  if (--_stepsToShow == 0) FinishGame(_coins);
}

}  // namespace themes::jungle

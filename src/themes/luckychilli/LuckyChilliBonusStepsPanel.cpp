/*
 * Lights as many step objects as it is told to, then serves as a coin counter. SwitchToMoney sets
 * the total back to zero, so it must come before the first AddCoins of a game.
 */
#include "LuckyChilliBonusStepsPanel.h"

#include "ui/texts/TextRunnerExtension.h"

namespace themes::luckychilli {

REGISTER(LuckyChilliBonusStepsPanel)

void LuckyChilliBonusStepsPanel::MoveToStep(int step) {
  for (size_t i = 0; i < steps.size(); ++i) steps[i]->SetActive(int(i) < step);
  animator->SetTrigger("UpdateSteps");
}

void LuckyChilliBonusStepsPanel::SwitchToMoney() {
  _coins = 0;
  reward->SetValue("");
  animator->SetTrigger("ValuePanel");
}

void LuckyChilliBonusStepsPanel::AddCoins(int64_t coins) {
  // With 30 shown and 20 added, the text runs from 30 to 50.
  const int64_t before = std::exchange(_coins, _coins + coins);
  ui::TextRunnerExtension::AnimateWithLetters(reward, before, _coins, nullptr, 0.4f);
  animator->SetTrigger("ValueActive");
}

}  // namespace themes::luckychilli

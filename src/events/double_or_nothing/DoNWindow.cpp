/*
 * Runs a game of guessing red or black: the window fetches the sum at stake, lets the player pick
 * a colour, plays the card that comes back, and then either raises the stake or leaves.
 * _rewardValue links the steps: AskForStake and MakeChoose set it, SetUsable enables the colours
 * by it, and TryCollect decides by it whether to ask first. The steps are coroutines started with
 * Play, and Update begins the first of them after each opening.
 */
#include "DoNWindow.h"

#include "app/player/UserServices.h"
#include "engine/Answer.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextRunnerExtension.h"

namespace events::double_or_nothing {

using engine::Task;

REGISTER(DoNCard)
REGISTER(DoNCardAnimController)
REGISTER_EVENT_WINDOW(DoNStartWindow, "double", DoNStartWindow::Open())
REGISTER_EVENT_WINDOW(DoNWindow, "double", DoNWindow::Open())

// --- The cards

void DoNCard::Show(bool isRed) {
  redView->SetActive(isRed);
  blackView->SetActive(!isRed);
}

void DoNCardAnimController::Init(std::vector<bool> prevCards) {
  _prevCards = std::move(prevCards);
  ShowPrevCards();
  animator->SetTrigger("reset");
}

void DoNCardAnimController::ShowPrevCards() {
  // cards[0] is left out, as it is the card being drawn; result i - 1 belongs to cards[i]. With
  // five cards and two results, cards[1] and cards[2] are shown and the other two hidden.
  for (size_t i = 1; i < cards.size(); ++i) {
    cards[i]->Owner().SetActive(i <= _prevCards.size());
    if (i <= _prevCards.size()) cards[i]->Show(_prevCards[i - 1]);
  }
}

Task<> DoNCardAnimController::AnimateNewCard(bool isRed, bool win) {
  _win = win;
  cards[0]->Show(isRed);
  if (winController) winController->SetActive(win);
  animator->SetTrigger("open");
  co_await engine::Seconds(animationLength);
  if (winController) winController->SetActive(false);
  // A lost card ends here: it doesn't enter the history, and "reset" isn't triggered.
  if (!win) co_return animator->SetTrigger("lose");
  _prevCards.insert(_prevCards.begin(), isRed);
  // The newest result is at the front, so cutting the end drops the oldest. With five cards, a
  // history of 4 grows to 5 by the insert and is cut back to 4.
  _prevCards.resize(std::min(_prevCards.size(), cards.size() - 1));
  ShowPrevCards();
  animator->SetTrigger("reset");
}

void DoNCardAnimController::PlayFlipSound() { ui::AudioPlayer::PlayOneShot(flipSound); }
void DoNCardAnimController::PlayResultSound() { ui::AudioPlayer::PlayOneShot(_win ? winSound : loseSound); }

// --- The window

void DoNWindow::OnOpen() {
  _isNew = true;
  moneyLabel->SetValue("");
  noteLabel->SetText("");
  CancelCollect();
}

void DoNWindow::Update(const DoNConfig&) {
  if (std::exchange(_isNew, false))
    Play(AskForStake());
  else
    SetUsable(true);
}

void DoNWindow::SetUsable(bool isUsable) {
  getMoneyButton->SetUsable(isUsable);
  for (const auto& colour : colours) colour->SetUsable(isUsable && _rewardValue > 0);
}

// Where nothing is at stake, it was lost with an answer that never came. The player can always leave.
Task<> DoNWindow::AskForStake() {
  SetUsable(false);
  Shield(true);
  const engine::Answer<DoNWindowConfig> answer;
  TheEvent().GetWindowConfig(answer.Success(), answer.Failure());
  const auto config = co_await answer;
  Shield(false);
  // Without a config the stake becomes 0, which keeps the colours off in SetUsable and lets
  // TryCollect collect without a question.
  _rewardValue = config ? config->reward : 0;
  moneyLabel->SetValue(config ? ui::Number(_rewardValue) : "");
  noteLabel->SetText(config ? "" : app::CommandReply::Explain(answer.Error()));
  if (config) doNCardAnimController->Init(config->prevCards);
}

Task<> DoNWindow::MakeChoose(bool isRed) {
  SetUsable(false);
  const auto result = co_await TheEvent().MakeChoose(isRed, _rewardValue);
  if (!result) co_return co_await AskForStake();
  co_await doNCardAnimController->AnimateNewCard(result->isRed, result->win);
  if (!result->win) {
    ui::TextRunnerExtension::Animate(moneyLabel, _rewardValue, 0, nullptr, loseTime / 2);
    co_await engine::Seconds(loseTime);
    co_await Leave();
  }
  ui::TextRunnerExtension::Animate(moneyLabel, _rewardValue, result->reward);
  _rewardValue = result->reward;
}

Task<> DoNWindow::TakeAndClose() {
  CancelCollect();
  SetUsable(false);
  co_await TheEvent().Collect(&getMoneyButton->Owner());
  co_await Leave();
}

// Where nothing is at stake, there is nothing to ask.
void DoNWindow::TryCollect() {
  // While a step is playing the stake may still change, so the question isn't put yet.
  if (IsPlaying()) return;
  if (_rewardValue > 0)
    question->SetActive(true);
  else
    Collect();
}

// After a failure there is a cross. Whoever leaves by it has coins that they haven't seen arrive.
void DoNWindow::OnClosed() {
  EventWindow::OnClosed();
  if (!IsPlaying() || TheEvent().HasWon()) app::ServiceProvider::userServices->RefreshUserData();
}

bool DoNWindow::TryClose() {
  // With the question open, closing only takes the question away; the next attempt collects.
  if (question->IsActive())
    CancelCollect();
  else
    Collect();
  return true;
}

}  // namespace events::double_or_nothing

/*
 * Shows a board, waits for one of its two buttons and hides it again; Ask does all three in turn,
 * while callers that act between them use Open, Answer and Close.
 */
#include "MiniGamePanel.h"

#include "engine/motion/Tween.h"
#include "ui/texts/Number.h"

namespace events::mini_games {

using namespace engine;

REGISTER(MiniGamePanel)

void MiniGamePanel::ShowCoins(int64_t coins) const { coinsLabel->SetText(ui::Number(coins)); }
void MiniGamePanel::ShowPrice(int item, int64_t amount) const {
  priceView->Show(item, amount);
  currencyView->AssignItem(item);
}

void MiniGamePanel::Open() {
  Owner().SetActive(true);
  board->transform.SetScale(0.7f);
  Tween::Scale(*board, 1, 0.26).SetEase(Ease::OutBack);
}

Task<bool> MiniGamePanel::Answer() {
  // Forgets earlier presses, so only one made from now on ends the wait.
  _answer.reset();
  co_await Until([this] { return _answer.has_value(); });
  co_return *_answer;
}

Task<> MiniGamePanel::Close() {
  co_await Tween::Scale(*board, 0.7f, 0.12);
  Owner().SetActive(false);
}

Task<bool> MiniGamePanel::Ask() {
  Open();
  const bool isAccepted = co_await Answer();
  co_await Close();
  co_return isAccepted;
}

}  // namespace events::mini_games

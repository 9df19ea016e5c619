/*
 * Waits for the player's choice, then shows a result that was known before. Show opens the window
 * and sleeps until Choose has stored a side; the sign of the reward alone decides whether that
 * side wins.
 */
#include "VampireChooseWindow.h"

#include "engine/Finally.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace themes::vampire {

REGISTER(VampireChooseWindow)

static void SetText(const VampireChooseWindow::Side& side, const std::string& text) {
  for (const auto& label : side.rewardLabels) label->SetText(text);
}

engine::Task<> VampireChooseWindow::Show(int64_t reward) {
  // Forgets the choice of the last time, which would end the wait at once.
  _choice.reset();
  for (const Side* side : {&vampireSide, &werewolfSide}) {
    SetText(*side, "");
    side->winView->SetActive(false);
    side->loseView->SetActive(false);
  }
  chooseView->SetActive(true);
  Owner().SetActive(true);
  // Hides the window however the coroutine ends, even if it is destroyed while waiting.
  const engine::Finally hide([this] { Owner().SetActive(false); });
  co_await engine::Until([this] { return _choice.has_value(); });

  const bool hasWon = reward > 0;
  const Side& picked = *_choice ? vampireSide : werewolfSide;
  const Side& other = *_choice ? werewolfSide : vampireSide;
  chooseView->SetActive(false);
  (hasWon ? picked.winView : picked.loseView)->SetActive(true);
  // With 30 the picked side shows 30 and the other 0; with -30 it is the other way round. Zero
  // counts as lost.
  const auto amount = ui::Number(std::abs(reward));
  SetText(picked, hasWon ? amount : "0");
  SetText(other, hasWon ? "0" : amount);
  ui::AudioPlayer::PlayWitoutFadeIn(hasWon ? winSound : loseSound, ui::Channels::Fx, true);
  co_await engine::Seconds(hasWon ? 2 : 3);
}

void VampireChooseWindow::Choose(bool vampire) {
  // The first choice stays, so a later tap can't change the result on show.
  if (!_choice) _choice = vampire;
}

}  // namespace themes::vampire

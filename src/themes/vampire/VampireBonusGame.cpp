/*
 * Shows a wheel game whose outcome is already in the data. Prepare labels the wheel and opens the
 * choice, Choose hands the chosen creature to the base class, and ShowStep turns the wheel to the
 * sector that FindSector names. The choice therefore decides only which of two equal sectors is
 * hit, never the value or the number of turns.
 */
#include "VampireBonusGame.h"

#include <algorithm>

#include "ui/sound/AudioPlayer.h"

namespace themes::vampire {

REGISTER(VampireBonusGame)

namespace {

// Whose sectors come first in each pair.
enum Creature { Vampire, Werewolf };

// What `chooseAnimator` knows.
constexpr auto ANIMATOR_SELECTOR = "choose";
// The order matters, as these numbers go to the animator as they are.
enum Selection { SELECT_NONE, SELECT_RED, SELECT_BLUE, SELECT_LOSE };

}  // namespace

void VampireBonusGame::Prepare(const Data& data) {
  constexpr size_t maxSteps = 5;
  const auto& [steps, values, reward] = data.played;
  // Each value fills two neighbouring sectors, so there must be exactly twice as many sectors as
  // values.
  if (steps.size() > maxSteps || values.size() * 2 != sectors.size())
    throw framework::ArgumentError("Wrong bonus game data", "data");
  // Values 2 and 5 on four sectors give X2, X2, X5, X5.
  for (size_t i = 0; i < sectors.size(); ++i) sectors[i]->SetText("X" + std::to_string(values[i / 2]));
  wheelRotator->SetSectors(sectors.size());
  wheelRotator->Owner().transform.SetAngle(0);
  pointsController->Setup(data.bet);
  oneMoreAttempt->SetActive(false);
  chooseWindow->SetActive(true);
}

void VampireBonusGame::Choose(bool vampire) {
  // A choice made while a turn is still being shown is dropped.
  if (!IsShowing()) Pick(vampire ? Vampire : Werewolf);
}

// The last turn is the one that ends the game: the wheel stops at the other one's sector.
int VampireBonusGame::FindSector(int value, int creature) const {
  // For the value at index 2 and the werewolf the sector is 2 * 2 + 1 = 5, or 4 on the last turn.
  // A value that isn't on the wheel falls back to the first pair.
  const auto& values = GetPlayed().couldBe;
  const auto found = std::ranges::find(values, value);
  const int pair = found == values.end() ? 0 : int(found - values.begin());
  const int winner = StepsLeft() > 0 ? creature : Werewolf - creature;
  return 2 * pair + winner;
}

engine::Task<> VampireBonusGame::ShowStep(int value, int creature) {
  const int sector = FindSector(value, creature);
  const bool goesOn = StepsLeft() > 0;
  chooseWindow->SetActive(false);
  oneMoreAttempt->SetActive(false);
  sectorAnimator->SetTrigger("roll");
  chooseAnimator->SetInteger(ANIMATOR_SELECTOR, creature == Vampire ? SELECT_RED : SELECT_BLUE);
  co_await wheelRotator->RotateToSector(sector);

  sectorAnimator->SetTrigger(goesOn ? "bonus_slot_win" : "bonus_slot_lose");
  if (!goesOn) chooseAnimator->SetInteger(ANIMATOR_SELECTOR, SELECT_LOSE);
  ui::AudioPlayer::PlayWitoutFadeIn(goesOn ? winSectorSound : loseSectorSound, ui::Channels::Emotion, true);
  oneMoreAttempt->SetActive(goesOn);
  co_await flyingFX->StartRewardAnimationFX(value, sectors[size_t(sector)]->Owner().transform.WorldPosition(),
                                            pointsController->GetPointsPos());
  // Waits for the flight, so that the points rise when the picture arrives. The last turn adds its
  // value too.
  pointsController->AddPoints(value);
  // After the last turn the window stays closed and the animator keeps its losing state.
  if (!goesOn) co_return;
  chooseAnimator->SetInteger(ANIMATOR_SELECTOR, SELECT_NONE);
  chooseWindow->SetActive(true);
}

}  // namespace themes::vampire

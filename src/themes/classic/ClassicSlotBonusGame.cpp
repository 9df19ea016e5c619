/*
 * Plays a drawn bonus round on a wheel. Prepare checks the steps, writes the sector values and
 * resets the points; TurnWheel picks the next step, and ShowStep turns the wheel, lets the value
 * fly to the points and offers the button again while steps are left.
 */
#include "ClassicSlotBonusGame.h"

#include <algorithm>

#include "ui/sound/AudioPlayer.h"

namespace themes::classic {

REGISTER(ClassicSlotBonusGame)

void ClassicSlotBonusGame::Prepare(const Data& data) {
  const auto& values = data.played.couldBe;
  const size_t count = std::min(values.size(), sectors.size());
  // Checked before any text or point changes, so a bad step leaves the points of the last game on
  // show. With 17 sectors, 16 is the highest step.
  if (!std::ranges::all_of(data.played.steps,
                           [&](int sector) { return sector >= 0 && size_t(sector) < count; }))
    throw framework::ArgumentError("The wheel has no such sector", "steps");
  for (size_t i = 0; i < count; ++i) sectors[i]->SetText(std::to_string(values[i]));
  wheelRotator->SetSectors(sectors.size());
  pointsController->Setup(data.bet);
  ShowButton(true);
}

void ClassicSlotBonusGame::ShowButton(bool canTurn) const {
  spinButton->SetActive(canTurn);
  unactiveSpinButton->SetActive(!canTurn);
}

void ClassicSlotBonusGame::TurnWheel() {
  if (!IsShowing()) Pick(0);
}

engine::Task<> ClassicSlotBonusGame::ShowStep(int sector, int) {
  ShowButton(false);
  for (const auto& line : lines) line->SetTrigger("spin");
  co_await wheelRotator->RotateToSector(sector);

  ui::AudioPlayer::PlayOneShot(wheelStopSound);
  Light(sector);
  const int value = GetPlayed().couldBe[size_t(sector)];
  co_await flyingFX->StartRewardAnimationFX(value, sectors[size_t(sector)]->Owner().transform.WorldPosition(),
                                            pointsController->GetPointsPos());
  pointsController->AddPoints(value);
  ShowButton(StepsLeft() > 0);
}

void ClassicSlotBonusGame::Light(int sector) const {
  // The light after the last sector is the first one: with 17 lights, sector 16 takes 16 and 0.
  const size_t before = size_t(sector), after = (before + 1) % lines.size();
  for (size_t i = 0; i < lines.size(); ++i) lines[i]->SetTrigger(i == before || i == after ? "win" : "lose");
}

}  // namespace themes::classic

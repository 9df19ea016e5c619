/*
 * Plays a bonus game that is already drawn: whichever animal is hit, ShowStep takes the next value
 * from the back of _values. Prepare must fill that list before the first hit, and OnLastStep
 * reports the reward.
 */
#include "MuerteBonusGame.h"

#include <algorithm>

#include "engine/World.h"
#include "slot_machine/bonus/IDoNBonusChooserParser.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::muerte {

REGISTER(MuerteBonusGame)

void MuerteBonusGame::Prepare(const Data& data) {
  _broken.clear();
  _values.clear();
  for (const auto& step : data.played.steps) _values.push_back(step.value);
  // The empty step that OnRead added is taken off before the shuffle, and a 0 goes to the front,
  // to be drawn last. Values 5, 8 and the empty one may become 0, 8, 5, found as 5, 8, nothing.
  _values.pop_back();
  std::ranges::shuffle(_values, GetWorld().random);
  _values.insert(_values.begin(), 0);
  pointsController->Setup(data.bet);
  for (const auto& pinata : pinatas) pinata->SetTrigger("whole");
}

void MuerteBonusGame::Hit(int pinata) {
  if (StepsLeft() > 0 && _broken.insert(pinata).second) Pick(pinata);
}

const char* MuerteBonusGame::GetPileType(int value) const {
  // By default 4 is small, 5 to 14 are middle and 15 is big.
  return value <= 0                   ? "none"
         : value < smallPileTreshold  ? "small"
         : value < mediumPileTreshold ? "middle"
                                      : "big";
}

engine::Task<> MuerteBonusGame::ShowStep(MuerteBonusGameData::Step, int pinata) {
  const int value = _values.back();
  _values.pop_back();
  ui::AudioPlayer::PlayOneShot(pinataHit);
  const auto& animal = pinatas.at(size_t(pinata));
  animal->SetTrigger(GetPileType(value));
  ui::AudioPlayer::PlayOneShot(value > 0 ? pinataReward : pinataRewardFail);
  if (value <= 0) co_return;
  co_await flyingFX->StartRewardAnimationFX(value, animal->Owner().transform.WorldPosition(),
                                            pointsController->GetPointsPos());
  pointsController->AddPoints(value);
}

void MuerteBonusGame::OnLastStep() {
  slot_machine::IDoNBonusChooserParser::Current().OnChoose(GetPlayed().reward);
}

}  // namespace themes::muerte

/*
 * Keeps a character's lamps and points and shows their changes. The number itself changes at once,
 * while the label follows in a coroutine that a new change or Reset stops.
 */
#include "ZeusBonusGameCharacter.h"

#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::zeus {

REGISTER(ZeusBonusGameCharacter)

void ZeusBonusGameCharacter::Reset(int points) {
  _change.Stop();
  _points = points;
  _lampsOn = 0;
  for (const auto& lamp : lamps) lamp->SetActive(false);
  winFX->SetActive(false);
  pointsChangeFX->SetActive(false);
  pointsLabel->SetText(std::to_string(points));
  // A stopped ChangeNumber may leave the label shrunk, so its size is restored here, as its effect
  // is switched off above.
  pointsLabel->Owner().transform.SetScale(1);
}

engine::Vector3 ZeusBonusGameCharacter::NextLampPosition() const {
  // With three lamps the indices run 0, 1, 2, and then stay at 2. Without lamps, at() throws.
  return lamps.at(std::min(size_t(_lampsOn), lamps.size() - 1))->transform.WorldPosition();
}

void ZeusBonusGameCharacter::TurnOnLamp() {
  // A lamp too many is logged and not counted, so _lampsOn never exceeds the number of lamps.
  if (size_t(_lampsOn) >= lamps.size()) return framework::Log::Error("All lamps are already active");
  ui::AudioPlayer::PlayOneShot(turnOnLampSound);
  lamps[size_t(_lampsOn++)]->SetActive(true);
}

void ZeusBonusGameCharacter::IncresePoints() {
  _points *= pointsMult;
  _change.Stop();
  _change = Run(ChangeNumber());
}

engine::Task<> ZeusBonusGameCharacter::ChangeNumber() {
  auto& label = pointsLabel->Owner();
  pointsChangeFX->SetActive(true);
  co_await engine::Tween::Scale(label, 0, scaleAnimLength);
  // The text changes while the label has no size, so the swap is not seen.
  pointsLabel->SetText(std::to_string(_points));
  co_await engine::Seconds(scaleUpAnimDelay);
  co_await engine::Tween::Scale(label, 1, scaleAnimLength);
  pointsChangeFX->SetActive(false);
}

}  // namespace themes::zeus

/*
 * Puts a wheel at angle 0 with its light out, then turns it on request; the light stays off until
 * the wheel stands, when the stop sound plays too.
 */
#include "ZuesBonusGameWheel.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::zeus {

REGISTER(ZuesBonusGameWheel)

void ZuesBonusGameWheel::SetupWheel() {
  wheelRotator->SetSectors(size_t(wheelSize));
  wheelRotator->Owner().transform.SetAngle(0);
  light->SetActive(false);
}

engine::Task<> ZuesBonusGameWheel::TurnTo(int sector) {
  light->SetActive(false);
  co_await wheelRotator->RotateToSector(sector);
  ui::AudioPlayer::PlayOneShot(wheelStopSound);
  light->SetActive(true);
}

}  // namespace themes::zeus

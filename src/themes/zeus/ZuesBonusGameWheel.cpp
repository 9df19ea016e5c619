#include "ZuesBonusGameWheel.h"

#include "engine/Answer.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::zeus {

REGISTER(ZuesBonusGameWheel)

void ZuesBonusGameWheel::SetupWheel() {
  wheelRotator->SetSectorSize(360 / float(wheelSize));
  wheelRotator->Owner().transform.SetAngle(0);
  light->SetActive(false);
}

engine::Task<> ZuesBonusGameWheel::TurnTo(int sector) {
  light->SetActive(false);
  const engine::Answer<> stopped;
  wheelRotator->onWheelStop = stopped.Success();
  wheelRotator->BeginRotateToSector(float(sector));
  co_await stopped;
  ui::AudioPlayer::PlayOneShot(wheelStopSound);
  light->SetActive(true);
}

}  // namespace themes::zeus

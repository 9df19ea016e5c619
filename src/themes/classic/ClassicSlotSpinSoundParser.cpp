/*
 * Starts the spin sound with each spin and stops it at rest, adding the win sound when something
 * was won.
 */
#include "ClassicSlotSpinSoundParser.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::classic {

REGISTER(ClassicSlotSpinSoundParser)

bool ClassicSlotSpinSoundParser::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  spinSound->Play();
  return false;
}

void ClassicSlotSpinSoundParser::Rest(bool hasWon) {
  spinSound->Stop();
  if (hasWon) ui::AudioPlayer::PlayOneShot(winSound);
}

}  // namespace themes::classic

#include "SlotEmotionsAudioController.h"

namespace slot_machine {

REGISTER(SlotEmotionsAudioController)

void SlotEmotionsAudioController::PlayAlone(const Clip& clip) {
  Stop();
  Join(clip);
}

void SlotEmotionsAudioController::Join(const Clip& clip) {
  if (clip) _source->PlayOneShot(*clip);
}

}  // namespace slot_machine

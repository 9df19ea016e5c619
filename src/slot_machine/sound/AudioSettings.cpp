/*
 * Chooses the music for a kind of spin and falls back to that of a plain spin.
 */
#include "AudioSettings.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

using ui::Channels;

REGISTER(AudioSettings)

AudioSettings::Sound AudioSettings::GetSpinSound(bool isAutoSpin) {
  // Autospin without music of its own goes on to the line below.
  if (isAutoSpin)
    if (const Sound sound = autoSpin.GetDescriptor(Channels::Music)) return sound;
  return spin.GetDescriptor(Channels::Music);
}

AudioSettings::Sound AudioSettings::GetFreeSpinSound() {
  const Sound sound = freeSpin.GetDescriptor(Channels::Music);
  return sound ? sound : spin.GetDescriptor(Channels::Music);
}

}  // namespace slot_machine

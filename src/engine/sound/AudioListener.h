#pragma once

#include <memory>

#include "AudioOutput.h"

namespace engine {

// The ears of the player. Without an output no sound is heard, and all goes on the same.
//
//   AudioListener::SetOutput(OpenSpeakers());
struct AudioListener {
  static float Volume();
  static void SetVolume(float volume);  // from 0 to 1; 0 silences everything and stops nothing

  static void SetOutput(std::unique_ptr<AudioOutput> output);
  static AudioOutput* Output();
};

}  // namespace engine

#pragma once

#include <memory>

#include "AudioOutput.h"

namespace engine {

// Whoever hears the sounds of the running game. Without an output nobody does, and all goes on the same.
//
//   AudioListener::SetOutput(OpenSpeakers());
struct AudioListener {
  static float Volume();
  static void SetVolume(float volume);  // from 0 to 1; 0 silences everything and stops nothing

  static void SetOutput(std::unique_ptr<AudioOutput> output);
  static AudioOutput* Output();
};

}  // namespace engine

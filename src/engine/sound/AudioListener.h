#pragma once

#include <functional>
#include <memory>

#include "AudioOutput.h"

namespace engine {

// The ears of the player. Without an output no sound is heard, and all goes on the same.
//
//   AudioListener::UseOutputs(OpenSpeakers);
struct AudioListener {
  static float Volume();
  static void SetVolume(float volume);  // from 0 to 1; 0 silences everything and stops nothing

  static void SetOutput(std::unique_ptr<AudioOutput> output);  // until another one is set or used
  // Opens an output now, and another one whenever it is lost, as by a sound server that starts anew.
  static void UseOutputs(std::function<std::unique_ptr<AudioOutput>()> open);
  static AudioOutput* Output();
  // Nothing may begin on the output then: the game goes on below a phone's card, and when that closes, all of
  // it would be heard at once.
  static bool IsPaused();
};

}  // namespace engine

#pragma once

namespace engine {

// Whoever hears all the sounds of the running game.
struct AudioListener {
  static float Volume();
  static void SetVolume(float volume);  // from 0 to 1; 0 silences everything and stops nothing
};

}  // namespace engine

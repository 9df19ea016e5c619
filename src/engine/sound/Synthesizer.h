#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/Ref.h"
#include "engine/content/Settings.h"

namespace engine {

// How high a note is: its name, "C5" or "F#4", or its frequency.
struct Pitch {
  float hertz = 440;
  static std::optional<Pitch> FromText(std::string_view text);
  DESCRIBE(Pitch, (), hertz)
};

// A short sound made of notes, so that the game has some without a file: "sounds/NAME.json".
//
//   {"voices": [{"wave": "Triangle", "release": 0.3, "notes": [["C5", 0, 0.1], ["E5", 0.1, 0.1]]}]}
class Synthesizer : public Object {
 public:
  enum class Wave { Sine, Triangle, Square, Saw, Noise };
  struct Note {
    Pitch pitch;  // of noise: how bright it is
    float start = 0, length = 0.1f;
    float volume = 1;
    std::optional<Pitch> slideTo;
    DESCRIBE(Note, (), pitch, start, length, volume, slideTo)
  };
  struct Voice {
    std::vector<Note> notes;
    Wave wave = Wave::Sine;
    float volume = 0.5f;
    float attack = 0.005f;  // seconds until a note is at its loudest
    float release = 0.1f;   // seconds in which a note dies away after its length
    int repeat = 1;         // all its notes...
    float every = 0;        // ...each so many seconds
    DESCRIBE(Voice, (), notes, wave, volume, attack, release, repeat, every)
  };

  std::vector<Voice> voices;
  float volume = 1;  // of all voices together
  float length =
      0;  // of a loop: what sounds beyond it is heard at its beginning. 0 lasts as long as it sounds
  DESCRIBE(Synthesizer, (), voices, volume, length)

  static constexpr int rate = 44100;
  std::vector<int16_t> Play() const;
  size_t CountSamples() const;  // that it plays
};
DESCRIBE_ENUM(Synthesizer::Wave, Sine, Triangle, Square, Saw, Noise)

}  // namespace engine

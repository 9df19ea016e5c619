#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Ref.h"

namespace engine {

// A sound: `world.assets.Find<AudioClip>("reels/stop")` finds "sounds/reels/stop.ogg" (or .wav, .flac, .mp3),
// or the notes in "sounds/reels/stop.json" (Synthesizer.h).
class AudioClip : public Object {
 public:
  AudioClip(std::string name, std::vector<int16_t> samples, int channels, int rate);

  const std::string name;
  const std::vector<int16_t> samples;  // those of all channels together
  const int channels;                  // 1 or 2
  const int rate;                      // of samples a second
  float Length() const { return float(samples.size()) / float(channels * rate); }  // seconds
};

}  // namespace engine

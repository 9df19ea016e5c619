#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace engine {

// A sound: `world.assets.Find<AudioClip>("reels/stop")` finds "sounds/reels/stop.ogg" (or .wav, .flac, .mp3),
// or the notes in "sounds/reels/stop.json" (Synthesizer.h).
class AudioClip : public Object {
 public:
  AudioClip(std::string name, std::vector<int16_t> samples, int channels = 1, int rate = 44100);

  const std::string name;
  const std::vector<int16_t> samples;  // the channels take turns
  const int channels;                  // 1 or 2
  const int rate;                      // of samples a second, for each channel
  float Length() const { return float(samples.size()) / float(channels * rate); }  // seconds
};

}  // namespace engine

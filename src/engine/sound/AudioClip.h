#pragma once

#include <cstdint>
#include <future>
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace engine {

// A sound: `world.assets.Find<AudioClip>("reels/stop")` finds "sounds/reels/stop.ogg" (or .wav, .flac, .mp3),
// or the notes in "sounds/reels/stop.json" (Synthesizer.h).
class AudioClip : public Object {
 public:
  using Samples = std::vector<int16_t>;  // the channels take turns

  AudioClip(std::string name, Samples samples, int channels = 1, int rate = 44100);
  // So many samples of one channel, which may still be in the making.
  AudioClip(std::string name, size_t count, std::future<Samples> making, int rate);

  const Samples& GetSamples() const;                                       // waits for them
  float Length() const { return float(_count) / float(channels * rate); }  // seconds

  const std::string name;
  const int channels;  // 1 or 2
  const int rate;      // of samples a second, for each channel

 private:
  const size_t _count;
  mutable Samples _samples;
  mutable std::future<Samples> _making;
};

}  // namespace engine

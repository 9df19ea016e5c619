#pragma once

#include <memory>

namespace engine {

class AudioClip;

// What makes sounds heard. Sources run on the world's clock and tell it what they do; without one they do the
// same, and nobody hears it.
class AudioOutput {
 public:
  // One that is heard. When it is dropped, what is left of it is still played to its end.
  class Sound {
   public:
    virtual ~Sound() = default;
    virtual void SetVolume(float volume) = 0;
    virtual void SetLoop(bool loop) = 0;
    virtual void Stop() = 0;
  };

  virtual ~AudioOutput() = default;
  // None when it can't play any more at once.
  virtual std::unique_ptr<Sound> Start(const AudioClip& clip, float position, float volume, bool loop) = 0;
  virtual void Pause(bool paused) = 0;  // all of them, while the app is in the background
};

// The device's speakers; none when it has none.
std::unique_ptr<AudioOutput> OpenSpeakers();

}  // namespace engine

#pragma once

#include <memory>

namespace engine {

class AudioClip;

// Makes sounds heard. Audio sources run on the world's clock and tell the output what they do; without an
// output they do the same in silence.
class AudioOutput {
 public:
  // A sound that is heard. A dropped one is still played to its end.
  class Sound {
   public:
    virtual ~Sound() = default;
    virtual void SetVolume(float volume) = 0;
    virtual void SetLoop(bool loop) = 0;
    virtual void Stop() = 0;
  };

  virtual ~AudioOutput() = default;
  // None when the output can't play more sounds at once.
  virtual std::unique_ptr<Sound> Start(const AudioClip& clip, float position, float volume, bool loop) = 0;
  virtual void Pause(bool paused) = 0;  // all of them, while the app is in the background
  virtual bool IsLost() const = 0;      // nothing is heard on it any more
};

// The device's speakers; none when it has none.
std::unique_ptr<AudioOutput> OpenSpeakers();

}  // namespace engine

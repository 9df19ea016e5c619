#pragma once

#include "AudioClip.h"
#include "Component.h"
#include "Event.h"

namespace engine {

// Plays a sound, and any number of short ones over it. An object may have several. Sounds run in real time,
// whatever the game's clock does; they stop with their object.
class AudioSource : public Component {
 public:
  Ref<AudioClip> clip;
  float volume = 1;
  bool loop = false;
  bool mute = false;
  bool playOnEnable = false;

  // Goes on from where it is: at the beginning after Stop and after its end.
  void Play();
  void PlayDelayed(float seconds);
  // Over what plays; it follows the volume, mute, pause and stop of this source.
  void PlayOneShot(AudioClip& sound, float loudness = 1);
  void Stop();
  void Pause();
  void Resume();  // what was paused
  bool IsPlaying() const;

  float Position() const;  // seconds
  void SetPosition(float seconds);

  DESCRIBE(AudioSource, (Component), clip, volume, loop, mute, playOnEnable, Play, PlayDelayed, Stop, Pause,
           Resume, SetPosition)
};

}  // namespace engine

#pragma once

#include <memory>
#include <vector>

#include "AudioClip.h"
#include "AudioOutput.h"
#include "engine/Component.h"

namespace engine {

// Plays a sound, and any number of short ones over it. An object may have several sources. Sounds run in
// real time, whatever the game's clock does; they stop when their object is deactivated.
class AudioSource : public Component {
 public:
  Ref<AudioClip> clip;
  float volume = 1;
  bool loop = false;
  bool mute = false;
  bool playOnEnable = false;
  bool ignoresListener = false;  // sounds at its own volume while all else is silent

  // The clip goes on from its position: the beginning, after Stop and after its end.
  void Play() { PlayDelayed(0); }
  void PlayDelayed(float seconds);
  // Plays another sound over the clip. The sound follows the volume, pause and stop of this source.
  void PlayOneShot(AudioClip& sound, float loudness = 1);
  void Stop();
  void Pause();
  void Resume();  // after Pause
  bool IsPlaying() const;

  float Position() const;  // seconds
  void SetPosition(float seconds);
  float Loudness() const;  // as it is heard now, after mute and the listener's volume

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override { Stop(); }
  void OnPause(bool paused) override;
  DESCRIBE(AudioSource, (Component), clip, volume, loop, mute, playOnEnable, Play, PlayDelayed, Stop, Pause,
           Resume, SetPosition)

 private:
  struct Voice {
    Ref<AudioClip> clip;
    float loudness = 1;
    bool isPlaying = false, isPaused = false;
    double delay = 0, position = 0;       // seconds
    double now = 0;                       // for which they hold, in real time
    const AudioOutput* output = nullptr;  // where it was started, though there may have been no room for it
    std::unique_ptr<AudioOutput::Sound> heard = {};

    bool IsHeard() const { return isPlaying && !isPaused; }
    void Silence();
    void Stop();
  };
  void Begin(Voice& voice);
  void Advance(Voice& voice, bool isLoop);
  template <class Visit>
  void ForEachVoice(const Visit& visit);

  Voice _main;
  std::vector<Voice> _oneShots;
};

}  // namespace engine

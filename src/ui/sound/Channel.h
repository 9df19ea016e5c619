#pragma once

#include <functional>
#include <optional>

#include "engine/motion/Tween.h"
#include "engine/sound/AudioSource.h"

namespace ui {

// Where a sound is played. A channel has one sound at a time and short ones over it.
enum class Channels {
  Music,  // of the spin
  Intrigue,
  Fx,
  Emotion,  // celebrations
  Emotion2,
  UI,
  RunningCoinsUI,
  IconFX,
  Hint,
  BackgroundMusic,
  BackgroundOverrideMusic
};
DESCRIBE_ENUM(Channels, Music, Intrigue, Fx, Emotion, Emotion2, UI, RunningCoinsUI, IconFX, Hint,
              BackgroundMusic, BackgroundOverrideMusic)

// How channels sound unless a sound wants it otherwise.
struct AudioChannelsSettings {
  engine::Ease easing = engine::Ease::InCirc;  // of every fade
  float volume = 0.8f;
  float muteVolume = 0.2f;  // while another channel wants to be heard
  float defaultFadeTime = 0.1f;
  DESCRIBE(AudioChannelsSettings, (), easing, volume, muteVolume, defaultFadeTime)
};

// A source of sound that grows louder and quieter instead of breaking off, and that knows which sound follows
// the present one. A new fade takes the place of the last one, whose pause or stop then doesn't come.
class Channel {
 public:
  Channel(engine::AudioSource& source, const AudioChannelsSettings& settings);

  bool IsPlaying() const { return _source->IsPlaying(); }
  bool IsLooping(const engine::Ref<engine::AudioClip>& clip) const;
  bool IsFading() const { return _fade.IsPlaying(); }
  engine::AudioSource& Source() const { return *_source; }

  // A clip that is played already goes on from where it is.
  void Play(engine::Ref<engine::AudioClip> clip, bool looped);
  void PlayOneShot(engine::AudioClip& clip);  // at once and at the normal volume, whatever else plays
  // Plays it once the present sound is over. The first one to ask is the one that follows.
  void PlayNext(engine::Ref<engine::AudioClip> clip, bool looped, std::function<void()> onPlay);
  void Stop();

  void SetVolume(float volume) { _normalVolume = volume; }  // is heard after the next Unmute
  void Mute(float fadeDuration) { Fade(_muteVolume, fadeDuration); }
  void Unmute(float fadeDuration) { Fade(_normalVolume, fadeDuration); }
  // Silent through any number of sounds.
  void SetFullMute(bool muted);
  void FadeOutAndPause(float fadeDuration);
  void FadeOutAndStop(float fadeDuration);

  void Update();

 private:
  struct NextClip {
    engine::Ref<engine::AudioClip> clip;
    bool looped;
    std::function<void()> onPlay;
  };
  void Fade(float volume, float seconds, std::function<void()> onEnd = nullptr);

  engine::Ref<engine::AudioSource> _source;
  engine::Ease _easing;
  float _normalVolume, _muteVolume;
  engine::Tween _fade;
  std::optional<NextClip> _next;
  float _position = 0;  // of the present sound when it was last looked at
};

}  // namespace ui

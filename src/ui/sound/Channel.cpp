/*
 * Drives one audio source: clips that replace each other, one-shots over them, and volume changes
 * that run as a tween. At most one clip waits in _next, and Update, which has to be called
 * regularly, starts it when the present sound ends or its loop begins again. Fades share a single
 * tween, so each new one ends the last.
 */
#include "Channel.h"

#include "engine/Event.h"

namespace ui {

using namespace engine;

Channel::Channel(AudioSource& source, const AudioChannelsSettings& settings)
    : _source(&source),
      _easing(settings.easing),
      _normalVolume(settings.volume),
      _muteVolume(settings.muteVolume) {}

bool Channel::IsLooping(const Ref<AudioClip>& clip) const {
  return IsPlaying() && _source->loop && _source->clip == clip;
}

void Channel::Play(Ref<AudioClip> clip, bool looped) {
  _source->clip = std::move(clip);
  _source->loop = looped;
  _source->Play();
}

void Channel::PlayOneShot(AudioClip& clip) {
  _fade.Complete();  // a fade takes all sounds of the channel along
  _source->volume = _normalVolume;
  _source->PlayOneShot(clip);
}

void Channel::PlayNext(Ref<AudioClip> clip, bool looped, std::function<void()> onPlay) {
  // A later request is dropped together with its onPlay, which is then not called.
  if (_next) return;
  _next = {std::move(clip), looped, std::move(onPlay)};
  _position = _source->Position();
}

// A loop is over each time that it starts anew.
void Channel::Update() {
  if (!_next) return;
  const float position = _source->Position();
  // A position that falls, say from 2.9 to 0.1, means that the loop has begun again. While it
  // rises or stands still, the next clip waits.
  if (IsPlaying() && position >= std::exchange(_position, position)) return;
  // Emptied before onPlay is called, so that the callback can line up another clip.
  const NextClip next = *std::exchange(_next, std::nullopt);
  Play(next.clip, next.looped);
  Fire(next.onPlay);
}

void Channel::Stop() {
  _fade.Kill();
  _next.reset();
  // Play doesn't raise the volume again: a clip started after this is heard once Unmute or
  // PlayOneShot has done so.
  _source->volume = 0;
  _source->Stop();
}

void Channel::SetFullMute(bool muted) {
  _fade.Kill();
  _source->mute = muted;
}

void Channel::FadeOutAndPause(float fadeDuration) {
  Fade(0, fadeDuration, [this] {
    _next.reset();
    _source->Pause();
  });
}

void Channel::FadeOutAndStop(float fadeDuration) {
  Fade(0, fadeDuration, [this] { Stop(); });
}

void Channel::Fade(float volume, float seconds, std::function<void()> onEnd) {
  _fade.Kill();
  _fade = Tween::Value(*_source, &AudioSource::volume, volume, seconds);
  _fade.SetEase(_easing).OnEnd(std::move(onEnd));
  // Without a duration the volume and onEnd take effect within this call, not in a later frame.
  if (seconds <= 0) _fade.Complete();
}

}  // namespace ui

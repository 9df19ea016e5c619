/*
 * Keeps the time of one main voice and a list of one-shots, and starts or stops them on whatever
 * output the listener has. Begin marks a voice as playing and stamps it with the present real
 * time. Advance, run at once and then in OnLateUpdate, turns the time since that stamp into delay
 * used up and position gained. The position moves on with or without an output, so a sound whose
 * output is replaced starts again where it would have got to.
 */
#include "AudioSource.h"

#include <algorithm>
#include <cmath>

#include "AudioListener.h"
#include "engine/World.h"

namespace engine {

REGISTER(AudioSource)

void AudioSource::Voice::Silence() {
  if (heard) heard->Stop();
  heard = nullptr;
  output = nullptr;
}

void AudioSource::Voice::Stop() {
  Silence();
  isPlaying = isPaused = false;
  delay = position = 0;
}

template <class Visit>
void AudioSource::ForEachVoice(const Visit& visit) {
  visit(_main);
  for (Voice& voice : _oneShots) visit(voice);
}

void AudioSource::PlayDelayed(float seconds) {
  if (!clip || !IsActiveAndEnabled()) return;
  if (_main.clip != clip) _main.Stop();
  _main.clip = clip;
  Resume();
  // A clip that is already sounding is left alone, so a second Play doesn't restart it; one that
  // still waits gets the new delay.
  if (_main.isPlaying && _main.delay <= 0) return;
  _main.delay = seconds;
  Begin(_main);
}

void AudioSource::PlayOneShot(AudioClip& sound, float loudness) {
  if (IsActiveAndEnabled()) Begin(_oneShots.emplace_back(&sound, loudness));
}

void AudioSource::Begin(Voice& voice) {
  voice.isPlaying = true;
  voice.now = GetWorld().Now().real;
  Advance(voice, &voice == &_main && loop);
}

void AudioSource::Stop() {
  ForEachVoice([](Voice& voice) { voice.Stop(); });
  _oneShots.clear();
}

void AudioSource::Pause() {
  ForEachVoice([](Voice& voice) {
    voice.isPaused = voice.isPlaying;
    // Silence forgets the output too, so the first Advance after Resume starts the sound anew at
    // the position kept here.
    voice.Silence();
  });
}

void AudioSource::Resume() {
  ForEachVoice([this](Voice& voice) {
    if (std::exchange(voice.isPaused, false)) voice.now = GetWorld().Now().real;
  });
}

bool AudioSource::IsPlaying() const {
  return _main.IsHeard() || std::ranges::any_of(_oneShots, &Voice::IsHeard);
}

float AudioSource::Position() const { return _main.clip == clip ? float(_main.position) : 0; }

void AudioSource::SetPosition(float seconds) {
  if (_main.clip != clip) _main.Stop();
  _main.clip = clip;
  _main.position = clip ? std::clamp(seconds, 0.f, clip->Length()) : 0;
  _main.Silence();  // Play goes on from this position
}

float AudioSource::Loudness() const {
  return mute ? 0 : std::clamp(volume, 0.f, 1.f) * (ignoresListener ? 1 : AudioListener::Volume());
}

void AudioSource::OnEnable() {
  if (playOnEnable) Play();
}

void AudioSource::OnLateUpdate() {
  if (_main.clip != clip) _main.Stop();
  Advance(_main, loop);
  for (Voice& voice : _oneShots) Advance(voice, false);
  std::erase_if(_oneShots, [](const Voice& voice) { return !voice.isPlaying; });
}

// The output was silent meanwhile.
void AudioSource::OnPause(bool paused) {
  if (!paused) ForEachVoice([this](Voice& voice) { voice.now = GetWorld().Now().real; });
}

void AudioSource::Advance(Voice& voice, bool isLoop) {
  if (!voice.IsHeard()) return;
  if (!voice.clip) return voice.Stop();
  const double real = GetWorld().Now().real;
  // With a delay of 0.2 and 0.5 seconds since the stamp, 0.2 are waited and the other 0.3 move the
  // position.
  const double waited = std::min(voice.delay, real - voice.now);
  const double seconds = real - std::exchange(voice.now, real) - waited;
  if ((voice.delay -= waited) > 0) return;

  const float loudness = Loudness() * voice.loudness;
  AudioOutput* const output = AudioListener::IsPaused() ? nullptr : AudioListener::Output();
  if (output != voice.output) {
    voice.Silence();
    if (output) voice.heard = output->Start(*voice.clip, float(voice.position), loudness, isLoop);
    // Remembered even when Start gave no sound, or a refused one would be tried again in each
    // frame.
    voice.output = output;
  }
  if (voice.heard) voice.heard->SetVolume(loudness);
  if (voice.heard) voice.heard->SetLoop(isLoop);

  const float length = voice.clip->Length();
  voice.position += seconds;
  if (float(voice.position) < length) return;
  // A loop of one second that reaches 1.2 goes on at 0.2. The remainder by a length of 0 would be
  // NaN.
  voice.position = isLoop && length > 0 ? std::fmod(voice.position, length) : 0;
  if (isLoop) return;
  voice.heard = nullptr;  // the output plays the rest by itself
  voice.Stop();
}

}  // namespace engine

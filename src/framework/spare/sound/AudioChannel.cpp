/*
 * Plays clips on sources borrowed from a pool and keeps one entry for each clip in a channel's
 * list. Dropping an entry stops its source and hands it back, so interrupting a sound means
 * erasing it from the list. Volume and mute belong to the channel and are pushed to the sources on
 * a change and when an entry is added. Fades are coroutines that move the volume frame by frame
 * and may end in Pause or Stop. The shared variant counts the users of an entry and stops its
 * source with the last.
 */
#include "AudioChannel.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/spare/frame/Timer.h"

namespace framework::Audio {

Channel::Entry::Entry(std::shared_ptr<AudioSourcePool> pool, const Clip& clip, bool isShared)
    : source(pool->GetObject()), isShared(isShared), _pool(std::move(pool)) {
  source->clip = clip;
}

Channel::Entry::~Entry() {
  if (!source) return;
  source->Stop();
  source->GetWorld().Guard([&] { _pool->ReturnObject(*source); });
}

Channel::Entry::State Channel::Entry::GetState() const {
  if (!source) return State::Finished;
  // Asked before the source, so that a paused entry isn't taken for a finished one and cleaned up.
  if (_paused) return State::Paused;
  return source->IsPlaying() ? State::Playing : State::Finished;
}

void Channel::Entry::Play(bool loop, float delay) {
  source->Stop();
  source->loop = loop;
  source->PlayDelayed(delay);
}

void Channel::Entry::Pause() {
  // The flag is set even when the source is gone; a second Pause in a row does not reach the
  // source.
  if (!std::exchange(_paused, true) && source) source->Pause();
}
void Channel::Entry::UnPause() {
  if (std::exchange(_paused, false) && source) source->Resume();
}
void Channel::Entry::Release() {
  // The entry stays in its list until a later cleanup finds that it no longer plays.
  if (--shareCount <= 0 && source) source->Stop();
}

Channel::Channel(std::shared_ptr<AudioSourcePool> audioSourcePool, AudioChannelsSettings settings,
                 NewSoundBehaviour defNewSoundBehaviour)
    : _audioSourcePool(std::move(audioSourcePool)),
      _settings(settings),
      _defNewSoundBehaviour(defNewSoundBehaviour == NewSoundBehaviour::Undefined
                                ? NewSoundBehaviour::InterruptAllOthers
                                : defNewSoundBehaviour),
      _volume(settings.normalVolume) {}

void Channel::Play(const Clip& clip, NewSoundBehaviour newSoundBehaviour, bool loop, float delay) {
  if (newSoundBehaviour == NewSoundBehaviour::Undefined) newSoundBehaviour = _defNewSoundBehaviour;
  // What is left after this is playing and therefore has a source, which the clip comparison below
  // relies on.
  CleanupNotPlayingSources();
  std::erase_if(_entries, [&](const auto& entry) {
    // Shared entries outlast any rule, since their users decide when they end. For a null clip the
    // rule has been applied too before the warning is written.
    return !entry->isShared && newSoundBehaviour != NewSoundBehaviour::PlayParallel &&
           (newSoundBehaviour == NewSoundBehaviour::InterruptAllOthers || entry->source->clip == clip);
  });
  if (clip)
    AddEntry(clip, false)->Play(loop, delay);
  else
    engine::World::Current().log.Write(engine::Log::Level::Warning, "[Channel] null audio clip");
}

std::shared_ptr<Channel::Entry> Channel::AddEntry(const Clip& clip, bool isShared) {
  _entries.push_back(std::make_shared<Entry>(_audioSourcePool, clip, isShared));
  // A source from the pool may still carry the volume and mute of its last channel.
  Apply(*_entries.back());
  return _entries.back();
}

void Channel::CleanupNotPlayingSources() {
  std::erase_if(_entries, [](const auto& entry) { return entry->GetState() != Entry::State::Playing; });
}
void Channel::CleanupFinishedSources() {
  std::erase_if(_entries, [](const auto& entry) { return entry->GetState() == Entry::State::Finished; });
}

void Channel::Stop() {
  std::erase_if(_entries, [](const auto& entry) { return !entry->isShared; });
  for (const auto& entry : _entries) entry->Release();
}
void Channel::Pause() {
  // Must come first: once marked as paused, an ended sound would no longer count as finished.
  CleanupFinishedSources();
  for (const auto& entry : _entries) entry->Pause();
}
void Channel::UnPause() {
  for (const auto& entry : _entries) entry->UnPause();
  // Only after the flags are cleared can the ended ones be told from the paused ones.
  CleanupFinishedSources();
}
bool Channel::IsPlaying() const {
  return std::ranges::any_of(_entries,
                             [](const auto& entry) { return entry->GetState() == Entry::State::Playing; });
}

void Channel::ApplyToAll() const {
  for (const auto& entry : _entries) Apply(*entry);
}

void Channel::Apply(const Entry& entry) const {
  if (!entry.source) return;
  // The volumes multiply, so 0.5 under a master of 0.5 gives 0.25, while either mute alone is
  // enough to silence.
  entry.source->volume = _volume * _masterVolume;
  entry.source->mute = _mute || _masterMute;
}

void Channel::FadeToVolume(float fadeDuration, float volume) {
  KillAllTween();
  _fades.Run(Fade(0, fadeDuration, volume, nullptr));
}
void Channel::FadeOutAndPause(float fadeDuration) {
  KillAllTween();
  // The volume stays at muteVolume afterwards, so sounds resumed later need Unmute or SetVolume to
  // be heard at the normal level.
  _fades.Run(Fade(0, fadeDuration, _settings.muteVolume, &Channel::Pause));
}
void Channel::FadeOutAndStop(float fadeDuration) {
  KillAllTween();
  _fades.Run(Fade(0, fadeDuration, _settings.muteVolume, &Channel::Stop));
}
void Channel::MuteForTheTime(float muteTime) {
  Mute();
  // Runs beside the fade that Mute has just started, so it must not stop the others first. With 2
  // seconds and the default times the volume is down after 0.3, starts to rise at 2 and is back at
  // 2.3. A later fade cancels the pending return as well.
  _fades.Run(Fade(muteTime, 0, _settings.normalVolume, nullptr));
}

engine::Task<> Channel::Fade(float delay, float duration, float volume, void (Channel::*then)()) {
  if (delay > 0) co_await engine::Seconds(delay);
  if (duration <= 0) duration = _settings.defaultFadeTime;
  // A reference, so that each pass of the loop sees the time of the current frame.
  const engine::FrameTime& now = engine::World::Current().Now();
  const double start = now.game;
  // Read after the delay, so the fade starts from the level of that moment and doesn't jump.
  const float from = _volume;
  while (now.game < start + duration) {
    SetVolume(from + (volume - from) * float(now.game - start) / duration);
    co_await engine::NextFrame();
  }
  // The last frame rarely falls on the exact end, so the target is set once more.
  SetVolume(volume);
  if (then) (this->*then)();
}

std::shared_ptr<Channel::Entry> ChannelWithShared::FindOrAdd(const Clip& clip) {
  // A paused or ended entry is dropped here, so its clip gets a new entry instead of being joined.
  CleanupNotPlayingSources();
  const auto found = std::ranges::find_if(
      _entries, [&](const auto& entry) { return entry->isShared && entry->source->clip == clip; });
  const auto entry = found == _entries.end() ? AddEntry(clip, true) : *found;
  ++entry->shareCount;
  return entry;
}

ChannelWithShared::SharedAudioSource ChannelWithShared::PlayShared(const Clip& clip, bool loop, float delay) {
  const auto entry = FindOrAdd(clip);
  // Starts the sound again for those who already share it, and its loop setting with it.
  entry->Play(loop, delay);
  return SharedAudioSource(entry);
}

ChannelWithShared::SharedAudioSource ChannelWithShared::PlayLooped(const Clip& clip, bool restart,
                                                                   float minDuration) {
  const auto entry = FindOrAdd(clip);
  if (restart || entry->GetState() != Entry::State::Playing) entry->Play(true, 0);
  if (minDuration > 0) {
    // The timer counts as one more user. If the caller stops at once, the count falls from 2 to 1
    // and the sound plays on until the timer releases it. The handle is weak, so a dropped entry
    // is not kept alive by the timer.
    ++entry->shareCount;
    Timer::Instance().AddDelayCall([user = SharedAudioSource(entry)]() mutable { user.Stop(); }, minDuration);
  }
  return SharedAudioSource(entry);
}

}  // namespace framework::Audio

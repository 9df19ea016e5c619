/*
 * Holds two optional pieces of music and plays the override as long as there is one, else the
 * scene's. A start either happens at once or waits in a task until a channel is silent. Stopping
 * goes through one method that also drops such a waiting start.
 */
#include "BackgroundMusicController.h"

#include "AudioPlayer.h"

namespace ui {

using namespace engine;

void BackgroundMusicController::SetBackGroundMusic(Music music) {
  Stop(std::exchange(_backgroundOverrideMusic, std::nullopt));
  Stop(std::exchange(_backgroundMusic, std::move(music)));
  if (_backgroundMusic) _waiting.Run(PlayOnceSilent(_backgroundMusic->channel));
}

void BackgroundMusicController::ResumeAfter(Channels channel) {
  _waiting.StopAll();
  _waiting.Run(PlayOnceSilent(channel));
}

Task<> BackgroundMusicController::PlayOnceSilent(Channels channel) {
  co_await Until([this, channel] { return !_audioPlayer.IsPlaying(channel); });
  // Chosen only after the wait, so what was set in the meantime counts.
  const Music& music = _backgroundOverrideMusic ? _backgroundOverrideMusic : _backgroundMusic;
  if (music) _audioPlayer.Play(*music);
}

void BackgroundMusicController::PlayOverrideMusic(Music music) {
  if (!music) return StopOverrideMusic();
  // While an override is set, the scene's music has already been stopped, so only the override has
  // to end.
  Stop(_backgroundOverrideMusic ? _backgroundOverrideMusic : _backgroundMusic);
  _backgroundOverrideMusic = std::move(music);
  _audioPlayer.Play(*_backgroundOverrideMusic);
}

void BackgroundMusicController::StopOverrideMusic() {
  Stop(std::exchange(_backgroundOverrideMusic, std::nullopt));
  if (_backgroundMusic) _audioPlayer.Play(*_backgroundMusic);
}

void BackgroundMusicController::Stop(const Music& music) {
  // A start left waiting would begin later, over whatever plays next.
  _waiting.StopAll();
  if (music) _audioPlayer.Stop(*music);
}

}  // namespace ui

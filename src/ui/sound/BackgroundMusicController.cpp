#include "BackgroundMusicController.h"

#include "AudioPlayer.h"

namespace ui {

using namespace engine;

void BackgroundMusicController::SetBackGroundMusic(Music music) {
  Stop(std::exchange(_backgroundOverrideMusic, std::nullopt));
  Stop(std::exchange(_backgroundMusic, std::move(music)));
  if (_backgroundMusic) _waiting.Run(PlayOnceSilent());
}

Task<> BackgroundMusicController::PlayOnceSilent() {
  co_await Until([this] { return !_audioPlayer.IsPlaying(_backgroundMusic->channel); });
  _audioPlayer.Play(*_backgroundMusic);
}

void BackgroundMusicController::PlayOverrideMusic(Music music) {
  if (!music) return StopOverrideMusic();
  Stop(_backgroundOverrideMusic ? _backgroundOverrideMusic : _backgroundMusic);
  _backgroundOverrideMusic = std::move(music);
  _audioPlayer.Play(*_backgroundOverrideMusic);
}

void BackgroundMusicController::StopOverrideMusic() {
  Stop(std::exchange(_backgroundOverrideMusic, std::nullopt));
  if (_backgroundMusic) _audioPlayer.Play(*_backgroundMusic);
}

void BackgroundMusicController::Stop(const Music& music) {
  _waiting.StopAll();
  if (music) _audioPlayer.Stop(*music);
}

}  // namespace ui

#pragma once

#include <optional>

#include "AudioDescriptor.h"
#include "engine/Task.h"

namespace ui {

class AudioPlayer;

// The music of the scene, and the one that takes its place for a while.
class BackgroundMusicController {
 public:
  using Music = std::optional<AudioDescriptor>;

  explicit BackgroundMusicController(AudioPlayer& audioPlayer) : _audioPlayer(audioPlayer) {}

  // Begins once the last one has faded out.
  void SetBackGroundMusic(Music music);
  void PlayOverrideMusic(Music music);
  void StopOverrideMusic();
  // For a sound that has silenced all others: the music comes back once its channel is silent.
  void ResumeAfter(Channels channel);

 private:
  engine::Task<> PlayOnceSilent(Channels channel);
  void Stop(const Music& music);

  AudioPlayer& _audioPlayer;
  Music _backgroundMusic, _backgroundOverrideMusic;
  engine::Tasks _waiting;
};

}  // namespace ui

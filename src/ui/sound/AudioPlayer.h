#pragma once

#include <array>
#include <map>
#include <memory>

#include "AudioDescriptor.h"
#include "AudioPlayerWithSlotSettings.h"
#include "BackgroundMusicController.h"
#include "engine/Component.h"

namespace ui {

// Plays every sound of the game, through all changes of scenes. Before it is there, and in tests without it,
// the game is silent and all shortcuts do nothing.
//
//   AudioPlayer::PlayOneShot(click);
class AudioPlayer : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;

  // Makes the one of this run.
  static AudioPlayer& Create(const AudioChannelsSettings& settings);
  static AudioPlayer* GetPlayerInstance();

  // A short sound over what the channel plays.
  static void PlayOneShot(const Clip& clip, Channels channel = Channels::Fx);
  static void PlayOneShotAfterDelay(Clip clip, double delay);
  // In place of what the channel plays.
  static void Play(Clip clip, Channels channel, bool muteOtherChannels = false, float volume = defaultVolume);
  static void PlayLooped(Clip clip, Channels channel, bool muteOtherChannels = false,
                         float volume = defaultVolume);
  static void PlayWitoutFadeIn(Clip clip, Channels channel, bool muteOtherChannels = false,
                               float volume = defaultVolume);
  static void FadeOutAndStop(Channels channel);
  static void MuteChanel(Channels channel);  // until it is released, whatever is played on it
  static void UnmuteChanel(Channels channel);
  static void PlayReelStop();

  void Play(const AudioDescriptor& sound);
  void Stop(const AudioDescriptor& sound);
  bool IsPlaying(Channels channel) { return GetChannel(channel).IsPlaying(); }
  const engine::AudioSource& SourceOf(Channels channel) { return GetChannel(channel).Source(); }
  void StopMusic();  // that of the spin, which goes on from there
  void StopAllSounds();

  // Makes the other channels quieter meanwhile.
  void MuteOtherChannelsWhileMainPlayed(Channels main);
  void MuteOtherChannelsForAwhile(Channels main, double seconds);
  void MuteOtherChannelsForAwhile(Channels main, std::function<bool()> keepMute);

  BackgroundMusicController& BackgroundMusic() { return _backgroundMusic; }
  AudioPlayerWithSlotSettings& GetSlotAudioPlayer() { return _slotAudioPlayer; }

  void OnUpdate() override;
  DESCRIBE(AudioPlayer, (Component))

 private:
  static void Start(AudioDescriptor sound);
  Channel& GetChannel(Channels channel);

  AudioChannelsSettings _settings;
  std::array<std::unique_ptr<Channel>, NamedValues(Channels{}).size()> _channels;  // made at their first use
  float _lastSpinMusicFadeOut = 3;
  std::map<std::string, float> _positions;  // by the names of the clips, in seconds

  std::vector<Channel*> _mutedChannels;
  std::function<bool()> _keepMute;

  AudioPlayerWithSlotSettings _slotAudioPlayer{*this};
  BackgroundMusicController _backgroundMusic{*this};
};

}  // namespace ui

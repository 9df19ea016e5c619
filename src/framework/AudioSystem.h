/*
 * Gives a game its sound channels by tag and keeps them in step with the player's sound and music
 * switches. A game passes its implementation to AudioSystem::Init, which builds the settings, one
 * pool and a collection of channels; the collection then has the implementation make a channel
 * when its tag is first requested. A changed switch raises an event, on which the collection sets
 * the master mute of its channels anew. Init must come before the results of Channels() and
 * UserAudioSettings() are used, since both are null until then.
 */
#pragma once

#include <map>
#include <memory>

#include "AudioChannel.h"
#include "engine/Event.h"
#include "engine/World.h"

namespace framework::Audio {

// The player's two switches.
class IUserAudioSettings {
 public:
  virtual ~IUserAudioSettings() = default;
  virtual bool SoundOn() const = 0;
  virtual bool MusicOn() const = 0;
  virtual void SetSoundOn(bool on) = 0;
  virtual void SetMusicOn(bool on) = 0;

  // Carries no value: the channels read the switches again when it is raised, so an implementation
  // has to store the new value first.
  engine::Event<> SoundOptionChanged;
  engine::Event<> MusicOptionChanged;
};

// Kept in the preferences.
class UserAudioSettingsStorage : public IUserAudioSettings {
 public:
  static constexpr auto KEY_SOUND = "UserAudioSettings.sound";
  static constexpr auto KEY_MUSIC = "UserAudioSettings.music";

  bool SoundOn() const override;
  bool MusicOn() const override;
  void SetSoundOn(bool on) override;
  void SetMusicOn(bool on) override;
};

// The channels of a game, by tags of its own; each is made when it is first asked for.
template <class T>
class ChannelsCollection {
 public:
  using Factory = std::function<std::unique_ptr<Channel>(T tag, NewSoundBehaviour behaviour)>;

  ChannelsCollection(std::function<bool(T)> isMusicChannel,
                     std::shared_ptr<IUserAudioSettings> userAudioSettings, Factory channelFactory)
      : _isMusicChannel(std::move(isMusicChannel)),
        _userAudioSettings(std::move(userAudioSettings)),
        _channelFactory(std::move(channelFactory)) {
    _options += _userAudioSettings->MusicOptionChanged.Connect([this] { OnOptionChanged(); });
    _options += _userAudioSettings->SoundOptionChanged.Connect([this] { OnOptionChanged(); });
  }

  // A new tag gets a null entry from operator[], which tells that its channel is still to be made.
  // Entries are not erased and a map doesn't move them, so the reference stays good as long as the
  // collection lives.
  Channel& GetChannel(T tag) {
    auto& channel = _channels[tag];
    if (!channel) {
      channel = _channelFactory(tag, _isMusicChannel(tag) ? NewSoundBehaviour::InterruptAllOthers
                                                          : NewSoundBehaviour::InterruptOnlyTheSameSounds);
      // A channel made after the player switched its kind of sound off must begin muted, as no
      // event will come to tell it.
      UpdateChannelMute(tag, *channel);
    }
    return *channel;
  }
  template <class Action>
  void ForEach(const Action& action) {
    for (const auto& [tag, channel] : _channels) action(*channel);
  }

  void MuteAll(float fadeDuration = 0) {
    ForEach([=](Channel& channel) { channel.Mute(fadeDuration); });
  }
  void MuteAllExcept(T tag, float fadeDuration = 0) {
    // Fetched before the loop, so that a channel requested for the first time is in the map too:
    // with A and B made and C passed, C is made and unmuted while A and B are muted.
    Channel& loud = GetChannel(tag);
    ForEach([&](Channel& channel) {
      &channel == &loud ? channel.Unmute(fadeDuration) : channel.Mute(fadeDuration);
    });
  }
  void UnmuteAll(float fadeDuration = 0) {
    ForEach([=](Channel& channel) { channel.Unmute(fadeDuration); });
  }
  void StopAll() {
    ForEach([](Channel& channel) { channel.Stop(); });
  }
  void FadeOutAndStopAll(float fadeDuration = 0) {
    ForEach([=](Channel& channel) { channel.FadeOutAndStop(fadeDuration); });
  }
  void FadeOutAndPauseAll(float fadeDuration = 0) {
    ForEach([=](Channel& channel) { channel.FadeOutAndPause(fadeDuration); });
  }
  bool IsPlayingAny() const {
    return std::ranges::any_of(_channels, [](const auto& entry) { return entry.second->IsPlaying(); });
  }

 private:
  void UpdateChannelMute(T tag, Channel& channel) {
    // The switches say what is on and the master mute what is off, hence the negation: a music tag
    // with MusicOn() false gets SetMasterMute(true).
    channel.SetMasterMute(
        !(_isMusicChannel(tag) ? _userAudioSettings->MusicOn() : _userAudioSettings->SoundOn()));
  }
  void OnOptionChanged() {
    for (const auto& [tag, channel] : _channels) UpdateChannelMute(tag, *channel);
  }

  std::function<bool(T)> _isMusicChannel;
  std::shared_ptr<IUserAudioSettings> _userAudioSettings;
  Factory _channelFactory;
  std::map<T, std::unique_ptr<Channel>> _channels;
  // The handlers capture this; declared last, the connections are destroyed before the channels
  // and functions that those handlers use.
  engine::Connections _options;
};

// What a game says of its sounds.
template <class T>
class AudioSystemImplementation {
 public:
  virtual ~AudioSystemImplementation() = default;
  virtual bool IsMusicChannel(T tag) const = 0;
  virtual std::shared_ptr<AudioSourcePool> CreatePool() = 0;
  virtual AudioChannelsSettings GetDefSettings() { return {}; }
  virtual std::shared_ptr<IUserAudioSettings> CreateUserAudioSettings() {
    return std::make_shared<UserAudioSettingsStorage>();
  }
  virtual std::unique_ptr<Channel> CreateChannel(T, std::shared_ptr<AudioSourcePool> pool,
                                                 AudioChannelsSettings settings,
                                                 NewSoundBehaviour behaviour) {
    return std::make_unique<Channel>(std::move(pool), settings, behaviour);
  }
};

// The sounds of the running game. Until a game has set them up there are none.
template <class T>
class AudioSystem {
 public:
  static void Init(std::shared_ptr<AudioSystemImplementation<T>> implementation) {
    auto& state = *_state;
    state.settings = implementation->CreateUserAudioSettings();
    const auto settings = implementation->GetDefSettings();
    const auto pool = implementation->CreatePool();
    // On a second Init the earlier collection lives until this assignment and holds its own share
    // of the earlier settings; references got from its GetChannel end with it. The factory
    // captures the pool pointer, so all channels are offered the same pool.
    state.channels = std::make_unique<ChannelsCollection<T>>(
        [implementation](T tag) { return implementation->IsMusicChannel(tag); }, state.settings,
        [=](T tag, NewSoundBehaviour behaviour) {
          return implementation->CreateChannel(tag, pool, settings, behaviour);
        });
  }
  static ChannelsCollection<T>* Channels() { return _state->channels.get(); }
  static IUserAudioSettings* UserAudioSettings() { return _state->settings.get(); }

 private:
  struct State {
    std::shared_ptr<IUserAudioSettings> settings;
    std::unique_ptr<ChannelsCollection<T>> channels;
  };
  inline static const engine::PerWorld<State> _state;
};

}  // namespace framework::Audio

/*
 * Ties a game's channels to the player's sound and music switches. AudioSystem holds one state for
 * each world; Init fills it from the game's implementation object, and before that it holds silent
 * mocks, so callers need no check. Channels are made on first request from one pool and one set of
 * settings. A changed switch raises an event, on which the collection sets the master mute of its
 * channels again; this is separate from the volume that MuteAll and the fades move.
 */
#pragma once

#include <map>
#include <memory>
#include <ranges>

#include "AudioChannel.h"
#include "engine/Event.h"
#include "engine/World.h"
#include "framework/spare/device/PathHelper.h"
#include "framework/spare/scene/EngineExtensions.h"

namespace framework::Audio {

// The player's two switches.
class IUserAudioSettings {
 public:
  virtual ~IUserAudioSettings() = default;
  virtual bool SoundOn() const = 0;
  virtual bool MusicOn() const = 0;
  virtual void SetSoundOn(bool on) = 0;
  virtual void SetMusicOn(bool on) = 0;

  // Implementations raise these after the new value can be read, since the handlers ask SoundOn
  // and MusicOn again.
  engine::Event<> SoundOptionChanged;
  engine::Event<> MusicOptionChanged;
};

// Kept in the preferences.
class UserAudioSettingsStorage : public IUserAudioSettings {
 public:
  static std::string KEY_SOUND() { return PathHelper::PrefixPref("UserAudioSettings.sound"); }
  static std::string KEY_MUSIC() { return PathHelper::PrefixPref("UserAudioSettings.music"); }

  bool SoundOn() const override;
  bool MusicOn() const override;
  void SetSoundOn(bool on) override;
  void SetMusicOn(bool on) override;
};

// Stand in while a game hasn't set up its sounds: nothing is heard, and both switches are off.
class MockAudioSettings : public IUserAudioSettings {
 public:
  bool SoundOn() const override { return false; }
  bool MusicOn() const override { return false; }
  void SetSoundOn(bool) override {}
  void SetMusicOn(bool) override {}
};
class MockChannel : public Channel {
 public:
  // The null pool is never used, as Play is overridden and adds no entry that would take a source.
  MockChannel() : Channel(nullptr, {}, NewSoundBehaviour::Undefined) {}
  void Play(const Clip&, NewSoundBehaviour, bool, float) override {}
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
    // The handlers keep this, so the collection must stay at its address while they are connected.
    _options += _userAudioSettings->MusicOptionChanged.Connect([this] { OnOptionChanged(); });
    _options += _userAudioSettings->SoundOptionChanged.Connect([this] { OnOptionChanged(); });
  }

  Channel& GetChannel(T tag) {
    // Makes an empty slot for a new tag. The factory has to fill it with a real channel, because
    // the other methods go through the map without a null check.
    auto& channel = _channels[tag];
    if (!channel) {
      channel = _channelFactory(tag, _isMusicChannel(tag) ? NewSoundBehaviour::InterruptAllOthers
                                                          : NewSoundBehaviour::InterruptOnlyTheSameSounds);
      // A switch turned off earlier raises no event for a new channel, so it is read here once.
      UpdateChannelMute(tag, *channel);
    }
    return *channel;
  }
  auto GetAllChannels() const {
    // A view into the map and not a copy: it must not outlive the collection.
    return std::views::transform(_channels, [](const auto& entry) -> Channel& { return *entry.second; });
  }

  // Works on the channel's own volume, so UnmuteAll can't make music heard that the player has
  // switched off. Channels made later are not affected and start at the volume they are built
  // with.
  void MuteAll(float fadeDuration = 0) {
    for (Channel& channel : GetAllChannels()) channel.Mute(fadeDuration);
  }
  void MuteAllExcept(T tag, float fadeDuration = 0) {
    // Comes before the loop so that a channel not yet made exists and is among those visited.
    const Channel& loud = GetChannel(tag);
    for (Channel& channel : GetAllChannels())
      if (&channel == &loud)
        channel.Unmute(fadeDuration);
      else
        channel.Mute(fadeDuration);
  }
  void UnmuteAll(float fadeDuration = 0) {
    for (Channel& channel : GetAllChannels()) channel.Unmute(fadeDuration);
  }
  void StopAll() {
    for (Channel& channel : GetAllChannels()) channel.Stop();
  }
  void FadeOutAndStopAll(float fadeDuration = 0) {
    for (Channel& channel : GetAllChannels()) channel.FadeOutAndStop(fadeDuration);
  }
  void FadeOutAndPauseAll(float fadeDuration = 0) {
    for (Channel& channel : GetAllChannels()) channel.FadeOutAndPause(fadeDuration);
  }
  bool IsPlayingAny() const { return std::ranges::any_of(GetAllChannels(), &Channel::IsPlaying); }

 private:
  void UpdateChannelMute(T tag, Channel& channel) {
    channel.SetMasterMute(
        !(_isMusicChannel(tag) ? _userAudioSettings->MusicOn() : _userAudioSettings->SoundOn()));
  }
  // Serves both events and goes through all channels; for those whose mute doesn't change,
  // SetMasterMute does nothing to the sources.
  void OnOptionChanged() {
    for (const auto& [tag, channel] : _channels) UpdateChannelMute(tag, *channel);
  }

  std::function<bool(T)> _isMusicChannel;
  std::shared_ptr<IUserAudioSettings> _userAudioSettings;
  Factory _channelFactory;
  std::map<T, std::unique_ptr<Channel>> _channels;
  engine::Connections _options;
};

// What a game says of its sounds.
template <class T>
class AudioSystemImplementation {
 public:
  virtual ~AudioSystemImplementation() = default;
  // Decides which switch a channel obeys and its default rule: a new sound on a music channel
  // interrupts all others, elsewhere only the same clip.
  virtual bool IsMusicChannel(T tag) const = 0;
  virtual std::shared_ptr<AudioSourcePool> CreatePool() {
    engine::SceneObject& sources = engine::World::Current().Root().AddChild("AudioSourcePool");
    return std::make_shared<AudioSourcePool>(EngineExtensions::DontDestroyOnLoad(sources));
  }
  virtual AudioChannelsSettings GetDefSettings() { return {}; }
  virtual std::shared_ptr<IUserAudioSettings> CreateUserAudioSettings() {
    return std::make_shared<UserAudioSettingsStorage>();
  }
  // Override this to have another kind of channel, such as ChannelWithShared. The pool is the same
  // one for every tag.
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
    const auto userSettings = implementation->CreateUserAudioSettings();
    const auto settings = implementation->GetDefSettings();
    const auto pool = implementation->CreatePool();
    // The lambdas copy the pointers, so the implementation and the pool live as long as the
    // collection. Replacing it destroys the channels made before, so references from GetChannel
    // must not be kept across Init.
    _state->channels =
        std::make_unique<Channels>([=](T tag) { return implementation->IsMusicChannel(tag); }, userSettings,
                                   [=](T tag, NewSoundBehaviour behaviour) {
                                     return implementation->CreateChannel(tag, pool, settings, behaviour);
                                   });
    _state->settings = userSettings;
    _state->inited = true;
  }
  static bool Inited() { return _state->inited; }
  static Audio::ChannelsCollection<T>& ChannelsCollection() { return *_state->channels; }
  static IUserAudioSettings& UserAudioSettings() { return *_state->settings; }

 private:
  using Channels = Audio::ChannelsCollection<T>;
  struct State {
    bool inited = false;
    // Has to stay above channels, whose initializer already uses it.
    std::shared_ptr<IUserAudioSettings> settings = std::make_shared<MockAudioSettings>();
    std::unique_ptr<Channels> channels =
        std::make_unique<Channels>([](T) { return false; }, settings,
                                   [](T, NewSoundBehaviour) { return std::make_unique<MockChannel>(); });
  };
  // Each world has its own, so Init in one world leaves another with the mocks.
  inline static const engine::PerWorld<State> _state;
};

}  // namespace framework::Audio

#pragma once

#include <memory>
#include <vector>

#include "engine/Task.h"
#include "engine/sound/AudioSource.h"
#include "framework/spare/scene/ObjectsPool.h"

// Sounds on channels: each has its volume, its fades, and a rule for what a new sound does to those that
// play. The game has channels of its own; these are for those that don't.
namespace framework::Audio {

// Sources are used again instead of made for each sound. All of them stand on one object.
class AudioSourcePool : public ObjectsPool<engine::AudioSource> {
 public:
  explicit AudioSourcePool(engine::SceneObject& parent) : _parent(&parent) {}

 protected:
  engine::AudioSource& CreateObject() override { return _parent->Add<engine::AudioSource>(); }
  void DestroyObject(engine::AudioSource& source) override { source.Destroy(); }

 private:
  engine::Ref<engine::SceneObject> _parent;
};

struct AudioChannelsSettings {
  float normalVolume = 1;
  float muteVolume = 0;
  float defaultFadeTime = 0.3f;
};

enum class NewSoundBehaviour { Undefined, InterruptAllOthers, InterruptOnlyTheSameSounds, PlayParallel };

class Channel : public engine::Object {
 public:
  using Clip = engine::Ref<engine::AudioClip>;

  Channel(std::shared_ptr<AudioSourcePool> audioSourcePool, AudioChannelsSettings settings,
          NewSoundBehaviour defNewSoundBehaviour);

  // Throws away what is paused.
  virtual void Play(const Clip& clip, NewSoundBehaviour newSoundBehaviour = NewSoundBehaviour::Undefined,
                    bool loop = false, float delay = 0);
  void Stop();
  void Pause();
  void UnPause();
  bool IsPlaying() const;

  // The master's are the player's and the game's, over those of the channel.
  float Volume() const { return _volume; }
  void SetVolume(float volume) { Set(_volume, volume); }
  void SetMasterVolume(float volume) { Set(_masterVolume, volume); }
  void SetMute(bool mute) { Set(_mute, mute); }
  void SetMasterMute(bool mute) { Set(_masterMute, mute); }

  // A fade takes the place of the one before. Without a duration it takes the default one.
  void FadeToVolume(float fadeDuration, float volume);
  void Mute(float fadeDuration = 0) { FadeToVolume(fadeDuration, _settings.muteVolume); }
  void Unmute(float fadeDuration = 0) { FadeToVolume(fadeDuration, _settings.normalVolume); }
  void FadeOutAndPause(float fadeDuration = 0);
  void FadeOutAndStop(float fadeDuration = 0);
  void MuteForTheTime(float muteTime);
  void KillAllTween() { _fades.StopAll(); }

 protected:
  // One playing clip. Its source goes back to the pool with it. One whose source is gone is finished.
  class Entry {
   public:
    Entry(std::shared_ptr<AudioSourcePool> pool, const Clip& clip, bool isShared);
    ~Entry();

    enum class State { Playing, Paused, Finished };
    State GetState() const;
    void Play(bool loop, float delay);
    void Pause();
    void UnPause();
    void Release();  // one user less

    const engine::Ref<engine::AudioSource> source;
    const bool isShared;
    int shareCount = 0;

   private:
    std::shared_ptr<AudioSourcePool> _pool;
    bool _paused = false;
  };
  using Entries = std::vector<std::shared_ptr<Entry>>;

  std::shared_ptr<Entry> AddEntry(const Clip& clip, bool isShared);
  void CleanupNotPlayingSources();

  Entries _entries;

 private:
  template <class T>
  void Set(T& value, T to) {
    if (std::exchange(value, to) != to) ApplyToAll();
  }
  void ApplyToAll() const;
  void Apply(const Entry& entry) const;
  void CleanupFinishedSources();
  engine::Task<> Fade(float delay, float duration, float volume, void (Channel::*then)());

  std::shared_ptr<AudioSourcePool> _audioSourcePool;
  AudioChannelsSettings _settings;
  NewSoundBehaviour _defNewSoundBehaviour;
  float _volume;
  float _masterVolume = 1;
  bool _mute = false;
  bool _masterMute = false;
  engine::Tasks _fades;
};

// A channel on which several users can hold one sound: it ends with the last of them.
class ChannelWithShared : public Channel {
 public:
  using Channel::Channel;

  class SharedAudioSource {
   public:
    explicit SharedAudioSource(std::weak_ptr<Entry> entry) : _entry(std::move(entry)) {}
    void Stop() {
      if (const auto entry = std::exchange(_entry, {}).lock()) entry->Release();
    }

   private:
    std::weak_ptr<Entry> _entry;
  };
  SharedAudioSource PlayShared(const Clip& clip, bool loop = false, float delay = 0);
  // Goes on for so many seconds at least.
  SharedAudioSource PlayLooped(const Clip& clip, bool restart = false, float minDuration = 0);

 private:
  std::shared_ptr<Entry> FindOrAdd(const Clip& clip);
};

}  // namespace framework::Audio

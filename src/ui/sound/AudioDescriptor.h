#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "Channel.h"

namespace ui {

constexpr float defaultVolume = -1;  // that of the channels

// A sound, and how it is to be played.
struct AudioDescriptor {
  engine::Ref<engine::AudioClip> clip;
  Channels channel = Channels::Music;
  bool looped = false;                         // isn't begun anew while it plays
  bool muteOtherChannelsWhilePlaying = false;  // makes them quieter
  bool ignoreIfChannelBusy = false;            // waits until the present sound is over
  std::optional<float> fadeInDuration = {};    // seconds; else that of the channels
  std::optional<float> fadeOutDuration = {};
  float volume = defaultVolume;
  bool saveProgress = false;  // goes on where it was stopped
  std::function<void()> onPlay = nullptr;
};

// A sound as content names it, or several that take turns.
struct SoundEntry {
  std::vector<engine::Ref<engine::AudioClip>> sounds;
  bool looped = false;
  bool muteOtherChannelsWhilePlaying = false;
  float fadeIn = 0.4f;  // seconds
  float fadeOut = 0.4f;
  bool ignoreIfChannelBusy = false;
  float volume = defaultVolume;
  bool saveProgress = false;

  // The next one in turn, if there is any.
  std::optional<AudioDescriptor> GetDescriptor(Channels channel);

  DESCRIBE(SoundEntry, (), sounds, looped, muteOtherChannelsWhilePlaying, fadeIn, fadeOut,
           ignoreIfChannelBusy, volume, saveProgress)

 private:
  size_t _next = 0;
};

}  // namespace ui

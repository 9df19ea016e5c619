/*
 * Turns a content entry into a descriptor for one channel, with the entry's settings and the next
 * of its sounds.
 */
#include "AudioDescriptor.h"

namespace ui {

std::optional<AudioDescriptor> SoundEntry::GetDescriptor(Channels channel) {
  if (sounds.empty()) return std::nullopt;
  // The counter just goes up: three sounds give 0, 1, 2, 0. An empty list must have returned
  // before, as a remainder by zero is undefined.
  return AudioDescriptor{.clip = sounds[_next++ % sounds.size()],
                         .channel = channel,
                         .looped = looped,
                         .muteOtherChannelsWhilePlaying = muteOtherChannelsWhilePlaying,
                         .ignoreIfChannelBusy = ignoreIfChannelBusy,
                         .fadeInDuration = fadeIn,
                         .fadeOutDuration = fadeOut,
                         .volume = volume,
                         .saveProgress = saveProgress};
}

}  // namespace ui

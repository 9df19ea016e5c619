/*
 * Begins the clip whenever the component is enabled. Without a clip, enabling leaves the channel
 * alone.
 */
#include "AudioPlayerSource.h"

#include "engine/TypeInfo.h"

namespace ui {

REGISTER(AudioPlayerSource)

void AudioPlayerSource::OnEnable() {
  if (!audioClip) return;
  if (loop)
    AudioPlayer::PlayLooped(audioClip, channel, muteOthers);
  else
    AudioPlayer::Play(audioClip, channel, muteOthers);
}

}  // namespace ui

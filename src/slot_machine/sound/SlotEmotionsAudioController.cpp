/*
 * Plays a celebration's clip on the Emotion channel with everything else silenced, and fades both
 * emotion channels out on Stop.
 */
#include "SlotEmotionsAudioController.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

using ui::AudioPlayer;
using ui::Channels;

REGISTER(SlotEmotionsAudioController)

void SlotEmotionsAudioController::PlayAlone(const Clip& clip) {
  auto* player = AudioPlayer::GetPlayerInstance();
  if (!player) return;
  // This has to come before the new clip starts, or it would silence that one too.
  player->StopAllSounds();
  AudioPlayer::PlayOneShot(clip, Channels::Emotion);
  player->BackgroundMusic().ResumeAfter(Channels::Emotion);
}

void SlotEmotionsAudioController::Stop() {
  AudioPlayer::FadeOutAndStop(Channels::Emotion);
  AudioPlayer::FadeOutAndStop(Channels::Emotion2);
}

}  // namespace slot_machine

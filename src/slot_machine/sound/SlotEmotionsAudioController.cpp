#include "SlotEmotionsAudioController.h"

namespace slot_machine {

using ui::AudioPlayer;
using ui::Channels;

REGISTER(SlotEmotionsAudioController)

void SlotEmotionsAudioController::PlayAlone(const Clip& clip) {
  if (auto* player = AudioPlayer::GetPlayerInstance()) player->StopAllSounds();
  AudioPlayer::PlayOneShot(clip, Channels::Emotion);
}

void SlotEmotionsAudioController::Stop() {
  AudioPlayer::FadeOutAndStop(Channels::Emotion);
  AudioPlayer::FadeOutAndStop(Channels::Emotion2);
}

}  // namespace slot_machine

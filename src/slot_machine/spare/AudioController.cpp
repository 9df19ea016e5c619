/*
 * Turns clips into descriptors for the spin's sounds. Spin music takes turns within its list
 * through GetMusic, while the other sounds use a fixed clip; all of them end in CreateDescriptor,
 * which derives looping and fades from the clip's length. An empty list or an unset clip gives no
 * sound.
 */
#include "AudioController.h"

#include <algorithm>

#include "engine/TypeInfo.h"

namespace slot_machine {

using ui::Channels;

REGISTER(AudioController)

constexpr float longClipTreshold = 5;  // seconds

AudioController::Sound AudioController::GetSpinSound(bool isAutoSpin) {
  return isAutoSpin ? GetMusic(autoSpin, autoSpinVolume) : GetMusic(spin, spinVolume);
}

AudioController::Sound AudioController::GetRespinSound() {
  return CreateDescriptor(Channels::Music, respinSound, respinSoundVolume);
}

AudioController::Sound AudioController::GetIntrigueSound(bool shortIntrigue) {
  if (intrigueSpin.empty()) return std::nullopt;
  // With a single clip in the list min(1, 0) gives index 0, so that clip serves as both the short
  // and the long one.
  return CreateDescriptor(
      Channels::Intrigue,
      shortIntrigue ? intrigueSpin.front() : intrigueSpin[std::min<size_t>(1, intrigueSpin.size() - 1)]);
}

AudioController::Sound AudioController::GetReelStopSound() {
  if (reelsStopSounds.empty()) return std::nullopt;
  return CreateDescriptor(Channels::Fx, reelsStopSounds.front());
}

AudioController::Sound AudioController::GetMusic(const Clips& clips, float volume) {
  if (clips.empty()) return std::nullopt;
  // The count only grows and the modulo wraps it: with 3 clips a count of 4 picks index 1. A list
  // without a count yet starts at 0.
  Sound sound = CreateDescriptor(Channels::Music, clips[_iterators[&clips] % clips.size()], volume);
  if (!sound) return std::nullopt;
  sound->muteOtherChannelsWhilePlaying = true;
  // The count moves on play, not on request, so a descriptor that is never played costs no turn.
  // The list's address is the key and is kept by the callback, so pass a member, not a temporary.
  sound->onPlay = engine::IfAlive(this, [this, &clips] { ++_iterators[&clips]; });
  return sound;
}

AudioController::Sound AudioController::CreateDescriptor(Channels channel, const Clip& clip,
                                                         float volume) const {
  if (!clip) return std::nullopt;
  const bool isLong = clip->Length() > longClipTreshold;
  return ui::AudioDescriptor{.clip = clip,
                             .channel = channel,
                             .looped = isLong,
                             .ignoreIfChannelBusy = channel == Channels::Music && !isLong,
                             .fadeInDuration = fadeIn,
                             .fadeOutDuration = isLong ? loopMusicFadeOut : fadeOut,
                             .volume = volume};
}

}  // namespace slot_machine

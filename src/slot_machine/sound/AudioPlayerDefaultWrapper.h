/*
 * Offers the machine's sounds in two ways. Cues such as the start of a spin go through _player and
 * are dropped if there is none. Single clips go straight to the static functions of
 * ui::AudioPlayer, whether _player is set or not.
 */
#pragma once

#include "IAudioPlayerWrapper.h"

namespace slot_machine {

// Plays them on the game's audio player.
class AudioPlayerDefaultWrapper : public IAudioPlayerWrapper {
 public:
  void SetSettings(engine::Ref<ui::IAudioSettings> settings) override;
  void PlayIntro() override;
  void PlayStartSpin(bool autoSpin) override;
  void PlayStartFreeSpin() override;
  void PlayStartRespin() override;
  void StopSpin() override;
  void PlayStartIntrigue(bool shortIntrigue) override;
  void StopIntrigueChannel() override { FadeOutAndStop(Channels::Intrigue); }

  void Play(Clip clip, Channels channel, bool muteOtherChannels, float volume) override {
    // The class name is needed: a plain Play would call this method again without end. The same
    // goes for those below.
    ui::AudioPlayer::Play(std::move(clip), channel, muteOtherChannels, volume);
  }
  void PlayWitoutFadeIn(Clip clip, Channels channel, bool muteOtherChannels, float volume) override {
    ui::AudioPlayer::PlayWitoutFadeIn(std::move(clip), channel, muteOtherChannels, volume);
  }
  void PlayLooped(Clip clip, Channels channel, bool muteOtherChannels, float volume) override {
    ui::AudioPlayer::PlayLooped(std::move(clip), channel, muteOtherChannels, volume);
  }
  void PlayOneShot(const Clip& clip, Channels channel) override {
    ui::AudioPlayer::PlayOneShot(clip, channel);
  }
  void FadeOutAndStop(Channels channel) override { ui::AudioPlayer::FadeOutAndStop(channel); }

 private:
  // Asked for once, when the wrapper is made; a player that appears later isn't picked up.
  engine::Ref<ui::AudioPlayer> _player = ui::AudioPlayer::GetPlayerInstance();
};

}  // namespace slot_machine

/*
 * Plays silent clips of known length through a real player and reads off the audio sources what
 * would be heard. Heard gives clip and volume in percent, and the descriptors made by Sound log
 * the clip's name in "begun" whenever it is really begun, so queued and dropped sounds can be told
 * apart. Time is passed by hand, and most numbers follow from the lengths of 1, 0.5 and 10 seconds
 * and the fade of 0.2.
 */
#include "AudioPlayer.h"
#include "BackgroundMusicComponent.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

using namespace engine;

// The members are made in the order they are declared: the world has to come before the player,
// since Create adds its object to the current world.
class AudioPlayerTest : public testing::Test {
 protected:
  static constexpr float fade = 0.2f, normal = 0.8f, quiet = 0.25f;

  // What is played on a channel and how loud, such as "spin 80".
  std::string Heard(Channels channel) {
    const AudioSource& source = player.SourceOf(channel);
    if (!source.IsPlaying()) return "";
    return (source.clip ? source.clip->name : "") + " " + std::to_string(std::lround(source.volume * 100));
  }
  AudioDescriptor Sound(AudioClip& clip, Channels channel) {
    return {.clip = &clip, .channel = channel, .onPlay = [this, &clip] { begun += clip.name + " "; }};
  }

  TestWorld world;
  AudioPlayer& player = AudioPlayer::Create(
      {.easing = Ease::Linear, .volume = normal, .muteVolume = quiet, .defaultFadeTime = fade});
  AudioClip spin{"spin", std::vector<int16_t>(44100)};  // one second
  AudioClip bell{"bell", std::vector<int16_t>(22050)};
  AudioClip tune{"tune", std::vector<int16_t>(10 * 44100)};
  std::string begun;
};

TEST_F(AudioPlayerTest, OneSoundWaitsForABusyChannel) {
  AudioDescriptor first = Sound(spin, Channels::Music), second = Sound(bell, Channels::Music);
  second.ignoreIfChannelBusy = true;
  player.Play(first);
  world.Pass(0.5);
  player.Play(second);
  player.Play(second);  // is dropped
  EXPECT_EQ(Heard(Channels::Music), "spin 80");
  // At 1.2 seconds the spin, 1 second long, is over and the bell has begun. At 1.8 the bell's half
  // second is over too, and no second bell has followed.
  world.Pass(0.7);
  EXPECT_EQ(Heard(Channels::Music), "bell 80");
  world.Pass(0.6);
  EXPECT_EQ(Heard(Channels::Music), "");
  EXPECT_EQ(begun, "spin bell ");

  // A loop gives way at its end.
  first.looped = true;
  player.Play(first);
  world.Pass(1.5);
  player.Play(second);
  // 1.8 seconds into the loop its second round still runs. It ends at 2, so the bell is heard at
  // 2.2.
  world.Pass(0.3);
  EXPECT_EQ(Heard(Channels::Music), "spin 80");
  world.Pass(0.4);
  EXPECT_EQ(Heard(Channels::Music), "bell 80");

  // Nothing follows on a channel that was stopped.
  player.Play(first);
  player.Play(second);
  AudioPlayer::FadeOutAndStop(Channels::Music);
  world.Pass(2);
  EXPECT_EQ(begun, "spin bell spin bell spin ");
}

TEST_F(AudioPlayerTest, ALoopThatPlaysGoesOn) {
  AudioPlayer::PlayLooped(&tune, Channels::UI);
  world.Pass(2);
  AudioPlayer::FadeOutAndStop(Channels::UI);
  world.Pass(0.1);
  AudioPlayer::PlayLooped(&tune, Channels::UI);
  world.Pass(1);
  // 2 seconds, 0.1 of the fade that was broken off, and 1 more: the loop was never begun anew.
  EXPECT_NEAR(player.SourceOf(Channels::UI).Position(), 3.1, 0.01);
  EXPECT_EQ(Heard(Channels::UI), "tune 80");
}

TEST_F(AudioPlayerTest, MusicOfTheSpinPausesWithItsOwnFade) {
  AudioDescriptor sound = Sound(tune, Channels::Music);
  sound.fadeOutDuration = 1;
  player.Play(sound);
  world.Pass(2);
  player.StopMusic();
  world.Pass(0.5);
  // Half of the 1 second fade is over, so 80 has fallen to 40.
  EXPECT_EQ(Heard(Channels::Music), "tune 40");
  world.Pass(2);
  EXPECT_EQ(Heard(Channels::Music), "");
  player.Play(sound);
  world.Pass(0.5);
  // The music played for 2 seconds and for 1 more while it faded, paused at 3 and has now gone on
  // for 0.5.
  EXPECT_NEAR(player.SourceOf(Channels::Music).Position(), 3.5, 0.11);
}

TEST_F(AudioPlayerTest, ShortSoundsAreHeardOverAFade) {
  AudioPlayer::Play(&tune, Channels::Emotion);
  AudioPlayer::FadeOutAndStop(Channels::Emotion);
  AudioPlayer::PlayOneShot(&spin, Channels::Emotion);
  world.Pass(0.5);
  // The fade of 0.2 would be over by now, yet the volume is at 80, so that the short sound isn't
  // faded with the tune.
  EXPECT_EQ(Heard(Channels::Emotion), "tune 80");  // the name is that of the last long one
  world.Pass(0.6);
  EXPECT_EQ(Heard(Channels::Emotion), "");
}

TEST_F(AudioPlayerTest, OthersAreQuieterWhileOneWantsToBeHeard) {
  AudioPlayer::PlayLooped(&tune, Channels::BackgroundMusic);
  AudioPlayer::PlayLooped(&tune, Channels::IconFX);
  world.Pass(1);
  AudioPlayer::Play(&spin, Channels::Music, true);
  world.Pass(0.5);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "tune 25");
  EXPECT_EQ(Heard(Channels::IconFX), "tune 25");
  // This takes the place of the spin's condition. The spin ends at 2 seconds, but the background
  // stays quiet until 3.5: at 3 it is still at 25 and at 4 back at 80. IconFX, quiet until now, is
  // released at once.
  player.MuteOtherChannelsForAwhile(Channels::IconFX, 2);
  world.Pass(1.5);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "tune 25");
  EXPECT_EQ(Heard(Channels::IconFX), "tune 80");
  world.Pass(1);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "tune 80");

  AudioPlayer::MuteChanel(Channels::IconFX);
  // A new clip doesn't lift the full mute; only UnmuteChanel does.
  AudioPlayer::PlayLooped(&spin, Channels::IconFX);
  EXPECT_EQ(player.SourceOf(Channels::IconFX).Loudness(), 0);
  AudioPlayer::UnmuteChanel(Channels::IconFX);
  EXPECT_GT(player.SourceOf(Channels::IconFX).Loudness(), 0);
}

// It stops while the bell still keeps it quiet.
TEST_F(AudioPlayerTest, WhatFadesOutIsNotCalledBack) {
  AudioPlayer::PlayLooped(&tune, Channels::Music);
  AudioPlayer::Play(&bell, Channels::Hint, true);
  world.Pass(0.4);
  // This fade runs from 0.4 to 0.6, and the bell ends at 0.5, in the middle of it. If the music
  // were unmuted then, it would play on.
  AudioPlayer::FadeOutAndStop(Channels::Music);
  world.Pass(1);
  EXPECT_EQ(Heard(Channels::Music), "");
}

TEST_F(AudioPlayerTest, OtherMusicTakesTheSceneMusicsPlaceForAWhile) {
  AudioDescriptor music = Sound(tune, Channels::BackgroundMusic),
                  other = Sound(spin, Channels::BackgroundOverrideMusic);
  music.saveProgress = true;
  BackgroundMusicController& background = player.BackgroundMusic();
  background.SetBackGroundMusic(music);
  world.Pass(3);
  background.PlayOverrideMusic(other);
  world.Pass(0.5);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "");
  EXPECT_EQ(Heard(Channels::BackgroundOverrideMusic), "spin 80");
  background.StopOverrideMusic();
  world.Pass(0.5);
  EXPECT_EQ(Heard(Channels::BackgroundOverrideMusic), "");
  // The position was saved at 3 seconds, when the other music took over, and 0.5 have been played
  // since.
  EXPECT_NEAR(player.SourceOf(Channels::BackgroundMusic).Position(), 3.5, 0.11);

  // A celebration silences everything, and the music comes back after it.
  player.StopAllSounds();
  AudioPlayer::PlayOneShot(&spin, Channels::Emotion);
  // The spin on the other channel lasts 1 second, so the music is still silent at 0.9 and is back
  // at 1.4.
  background.ResumeAfter(Channels::Emotion);
  world.Pass(0.9);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "");
  world.Pass(0.5);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "tune 80");

  // The next scene's music waits for the last one's end, unless that scene has gone meanwhile.
  background.SetBackGroundMusic(Sound(bell, Channels::BackgroundMusic));
  // Replaces the bell, which was still waiting for the tune to fade and so is never begun.
  background.SetBackGroundMusic(Sound(spin, Channels::BackgroundMusic));
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "tune 80");
  world.Pass(0.8);
  EXPECT_EQ(Heard(Channels::BackgroundMusic), "spin 80");
  background.SetBackGroundMusic(Sound(bell, Channels::BackgroundMusic));
  // Withdraws the waiting bell, so nothing follows the spin.
  background.SetBackGroundMusic(std::nullopt);
  world.Pass(1);
  // In turn: the scene's tune, the spin in its place, the tune resumed, the tune after the
  // celebration, and the spin of the next scene. Neither bell is there.
  EXPECT_EQ(begun, "tune spin tune tune spin ");
}

TEST_F(AudioPlayerTest, SoundsOfASmallMachineGiveWayToThoseOfTheLargeOne) {
  // Has a sound for the spin alone. Its descriptor names no channel, so it plays on Music, the
  // default.
  struct Settings : Object, IAudioSettings {
    explicit Settings(AudioClip& clip) : clip(clip) {}
    Sound GetSlotIntroSound() override { return {}; }
    Sound GetSpinSound(bool) override { return AudioDescriptor{.clip = &clip}; }
    Sound GetFreeSpinSound() override { return {}; }
    Sound GetRespinSound() override { return {}; }
    Sound GetIntrigueSound(bool) override { return {}; }
    Sound GetReelStopSound() override { return {}; }
    AudioClip& clip;
  } large(tune), small(bell);
  AudioPlayerWithSlotSettings& slot = player.GetSlotAudioPlayer();
  slot.PlayStartSpin(false);
  EXPECT_EQ(Heard(Channels::Music), "");
  slot.SetSettings(&large);
  slot.PushSlotMachineAudioSettings();
  slot.SetSettings(&small);
  slot.PopSlotMachineAudioSettings();
  // The first Pop brought the large machine's settings back. This one finds the stack empty and
  // leaves them in use.
  slot.PopSlotMachineAudioSettings();
  slot.PlayStartSpin(false);
  // There is no sound for this moment, and the tune of the spin plays on.
  slot.PlayStartFreeSpin();
  world.Pass(0.5);
  EXPECT_EQ(Heard(Channels::Music), "tune 80");
}

// Stands outside the fixture, which would make a player.
TEST(AudioPlayerAbsentTest, IsSilentWithoutAPlayer) {
  TestWorld world;
  AudioClip clip{"clip", std::vector<int16_t>(100)};
  AudioPlayer::PlayOneShot(&clip);
  AudioPlayer::PlayOneShotAfterDelay(&clip, 1);
  AudioPlayer::Play(&clip, Channels::UI);
  AudioPlayer::FadeOutAndStop(Channels::UI);
  AudioPlayer::PlayReelStop();
  EXPECT_FALSE(AudioPlayer::GetPlayerInstance());
}

}  // namespace
}  // namespace ui

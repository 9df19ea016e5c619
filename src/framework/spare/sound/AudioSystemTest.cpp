/*
 * Runs the audio system in a test world, with a game of one music and one sound tag. The tests
 * play clips through the channels and then look at the sources in the scene: how many there are,
 * how many play, and their volume and mute. They cover the interruption rules, the player's
 * switches, shared sounds, fades and the state before Init.
 */
#include "AudioSystem.h"
#include "engine/TestWorld.h"
#include "engine/platform/Preferences.h"

namespace framework::Audio {
namespace {

using engine::AudioClip;
using engine::AudioSource;

enum class Tag { Music, Sound };

struct Game : AudioSystemImplementation<Tag> {
  bool IsMusicChannel(Tag tag) const override { return tag == Tag::Music; }
  std::unique_ptr<Channel> CreateChannel(Tag, std::shared_ptr<AudioSourcePool> pool,
                                         AudioChannelsSettings settings,
                                         NewSoundBehaviour behaviour) override {
    // Makes the dynamic_cast in Get succeed; with a plain Channel it would throw std::bad_cast.
    return std::make_unique<ChannelWithShared>(pool, settings, behaviour);
  }
};

struct AudioSystemTest : testing::Test {
  AudioSystemTest() { AudioSystem<Tag>::Init(std::make_shared<Game>()); }
  ChannelWithShared& Get(Tag tag) {
    return dynamic_cast<ChannelWithShared&>(AudioSystem<Tag>::ChannelsCollection().GetChannel(tag));
  }
  std::vector<engine::Ref<AudioSource>> Sources() { return world.Root().FindAll<AudioSource>(); }
  long Playing() {
    return std::ranges::count_if(Sources(), [](const auto& source) { return source->IsPlaying(); });
  }

  // Members are built before the constructor's body, so Init already finds this world.
  engine::TestWorld world;
  AudioClip coin{"coin", std::vector<int16_t>(441000)}, win{"win", std::vector<int16_t>(441000)};
};

TEST_F(AudioSystemTest, ANewSoundInterruptsByItsChannelsRule) {
  // The third sound replaces the first, the same clip, and leaves win alone.
  for (AudioClip* clip : {&coin, &win, &coin}) Get(Tag::Sound).Play(clip);
  EXPECT_EQ(Playing(), 2);
  EXPECT_EQ(Sources().size(), 2u) << "the interrupted one's source is used again";
  Get(Tag::Sound).Play(&coin, NewSoundBehaviour::PlayParallel);
  EXPECT_EQ(Playing(), 3);
  Get(Tag::Sound).Pause();
  // Drops the three paused entries, so the UnPause after it has nothing to resume.
  Get(Tag::Sound).Play(&win);
  Get(Tag::Sound).UnPause();
  EXPECT_EQ(Playing(), 1) << "the paused ones are gone";
  Get(Tag::Sound).Stop();
  // The music rule interrupts all others, so win ends coin although the clips differ.
  for (AudioClip* clip : {&coin, &win}) Get(Tag::Music).Play(clip);
  EXPECT_EQ(Playing(), 1);
}

TEST_F(AudioSystemTest, ThePlayerSwitchesMusicOff) {
  Get(Tag::Music).Play(&coin);
  Get(Tag::Sound).Play(&coin);
  AudioSystem<Tag>::UserAudioSettings().SetMusicOn(false);
  // The music was played first, so its source is the first one made.
  EXPECT_TRUE(Sources()[0]->mute);
  EXPECT_FALSE(Sources()[1]->mute);
  EXPECT_EQ(engine::Preferences::GetInteger("UserAudioSettings.music", 1), 0);
}

TEST_F(AudioSystemTest, SharedSoundsEndWithTheirLastUser) {
  auto first = Get(Tag::Sound).PlayShared(&coin);
  auto second = Get(Tag::Sound).PlayShared(&coin);
  first.Stop();
  // A handle gives up its entry on the first Stop. Were the second counted too, the sound would
  // end for the other user.
  first.Stop();
  EXPECT_EQ(Playing(), 1);
  second.Stop();
  EXPECT_EQ(Playing(), 0);

  // The caller's share ends at once and the timer's after 2 seconds, hence one playing after the
  // first step and none after the second.
  Get(Tag::Sound).PlayLooped(&coin, false, 2).Stop();
  world.Step(1);
  EXPECT_EQ(Playing(), 1);
  world.Step(1);
  EXPECT_EQ(Playing(), 0);

  auto ended = Get(Tag::Sound).PlayShared(&coin);
  world.Step(10);
  // Throws out the ended entry and takes its source for win; the old handle then finds no entry to
  // release.
  Get(Tag::Sound).Play(&win);
  ended.Stop();
  EXPECT_EQ(Playing(), 1) << "its source plays another sound by now";
  EXPECT_EQ(Sources().size(), 1u);
}

TEST_F(AudioSystemTest, AFadeReplacesTheOneBefore) {
  Channel& channel = Get(Tag::Music);
  channel.Play(&coin);
  const AudioSource& source = *Sources().front();
  channel.FadeOutAndStop(1);
  world.Step(0.5);
  EXPECT_EQ(source.volume, 0.5f);
  // Stops the earlier fade together with the Stop it would have ended in, so the channel still
  // plays later.
  channel.Unmute(1);
  world.Pass(2);
  EXPECT_EQ(source.volume, 1);
  EXPECT_TRUE(channel.IsPlaying());
  channel.MuteForTheTime(2);
  world.Pass(1);
  EXPECT_EQ(source.volume, 0);
  // Three seconds in all: 2 of silence and 0.3 for the default fade back.
  world.Pass(2);
  EXPECT_EQ(source.volume, 1);
  channel.FadeOutAndStop();
  world.Pass(1);
  EXPECT_FALSE(channel.IsPlaying());
}

TEST_F(AudioSystemTest, IsSilentBeforeItIsSetUp) {
  // A second world whose state has not been through Init.
  engine::TestWorld unprepared;
  EXPECT_FALSE(AudioSystem<Tag>::Inited());
  EXPECT_FALSE(AudioSystem<Tag>::UserAudioSettings().MusicOn());
  AudioSystem<Tag>::ChannelsCollection().GetChannel(Tag::Music).Play(&coin);
  EXPECT_FALSE(AudioSystem<Tag>::ChannelsCollection().IsPlayingAny());
}

}  // namespace
}  // namespace framework::Audio

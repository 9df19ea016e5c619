/*
 * Checks the channels through AudioSystem with sources that play nothing and only record what was
 * asked of them. The fixture passes a Game to Init, whose pool adds each source it makes to the
 * fixture's list. The tests read volume, mute and playing from that list, in the order the sources
 * were made, and move time on through the world to follow fades.
 */
#include "AudioSystem.h"
#include "engine/Preferences.h"
#include "engine/TestWorld.h"

namespace framework::Audio {
namespace {

struct Clip : engine::Object {};

struct Source : IAudioSource {
  IAudioSource::Clip GetClip() const override { return clip; }
  void SetClip(IAudioSource::Clip to) override { clip = to; }
  void SetLoop(bool) override {}
  void SetVolume(float to) override { volume = to; }
  void SetMute(bool to) override { mute = to; }
  bool IsPlaying() const override { return playing; }
  void Play(float) override { playing = true; }
  void Stop() override { playing = false; }
  void Pause() override { playing = false; }
  void UnPause() override { playing = true; }

  IAudioSource::Clip clip;
  float volume = 0;
  bool mute = false;
  bool playing = false;
};

enum class Tag { Music, Sound };

struct AudioSystemTest : testing::Test {
  struct Game : AudioSystemImplementation<Tag> {
    explicit Game(std::vector<std::shared_ptr<Source>>& sources) : sources(sources) {}
    bool IsMusicChannel(Tag tag) const override { return tag == Tag::Music; }
    std::shared_ptr<AudioSourcePool> CreatePool() override {
      return std::make_shared<AudioSourcePool>(
          [this] { return sources.emplace_back(std::make_shared<Source>()); });
    }
    std::unique_ptr<Channel> CreateChannel(Tag, std::shared_ptr<AudioSourcePool> pool,
                                           AudioChannelsSettings settings,
                                           NewSoundBehaviour behaviour) override {
      return std::make_unique<ChannelWithShared>(pool, settings, behaviour);
    }
    std::vector<std::shared_ptr<Source>>& sources;
  };

  // The body runs after the members are constructed, so the world and the list of sources exist by
  // now.
  AudioSystemTest() { AudioSystem<Tag>::Init(std::make_shared<Game>(sources)); }
  ChannelWithShared& Get(Tag tag) {
    // Throws std::bad_cast if the channel isn't of the type that Game creates.
    return dynamic_cast<ChannelWithShared&>(AudioSystem<Tag>::Channels()->GetChannel(tag));
  }
  long Playing() const { return std::ranges::count_if(sources, &Source::playing); }

  engine::TestWorld world;
  std::vector<std::shared_ptr<Source>> sources;
  Clip coin, win;
};

TEST_F(AudioSystemTest, ANewSoundInterruptsByItsChannelsRule) {
  // The second coin ends the first but leaves win alone, so two sounds play on two sources.
  for (Clip* clip : {&coin, &win, &coin}) Get(Tag::Sound).Play(clip);
  EXPECT_EQ(Playing(), 2);
  EXPECT_EQ(sources.size(), 2u) << "the interrupted one's source is used again";
  Get(Tag::Sound).Play(&coin, NewSoundBehaviour::PlayParallel);
  EXPECT_EQ(Playing(), 3);
  Get(Tag::Sound).Pause();
  Get(Tag::Sound).Play(&win);
  Get(Tag::Sound).UnPause();
  EXPECT_EQ(Playing(), 1) << "the paused ones are gone";
  Get(Tag::Sound).Stop();
  // The music channel interrupts whatever it plays, so win ends coin.
  for (Clip* clip : {&coin, &win}) Get(Tag::Music).Play(clip);
  EXPECT_EQ(Playing(), 1);
}

TEST_F(AudioSystemTest, ThePlayerSwitchesMusicOff) {
  Get(Tag::Music).Play(&coin);
  Get(Tag::Sound).Play(&coin);
  AudioSystem<Tag>::UserAudioSettings()->SetMusicOn(false);
  // Music was played first, so its source is the first in the list.
  EXPECT_TRUE(sources[0]->mute);
  EXPECT_FALSE(sources[1]->mute);
  // The fallback is 1, so a 0 proves that the switch was stored.
  EXPECT_EQ(engine::Preferences::GetInteger("UserAudioSettings.music", 1), 0);
}

TEST_F(AudioSystemTest, SharedSoundsEndWithTheirLastUser) {
  auto first = Get(Tag::Sound).PlayShared(&coin);
  auto second = Get(Tag::Sound).PlayShared(&coin);
  first.Stop();
  // A handle counts once: its second Stop must not take away the share of the other one.
  first.Stop();
  EXPECT_EQ(Playing(), 1);
  second.Stop();
  EXPECT_EQ(Playing(), 0);

  Get(Tag::Sound).PlayLooped(&coin, false, 2).Stop();
  world.Step(1);
  // The loop outlasts Stop by the 2 it was given: still playing after 1, ended after 2.
  EXPECT_EQ(Playing(), 1);
  world.Step(1);
  EXPECT_EQ(Playing(), 0);
}

TEST_F(AudioSystemTest, AFadeReplacesTheOneBefore) {
  Channel& channel = Get(Tag::Music);
  channel.Play(&coin);
  channel.FadeOutAndStop(1);
  world.Step(0.5);
  EXPECT_EQ(sources[0]->volume, 0.5f);
  channel.Unmute(1);
  world.Pass(2);
  EXPECT_EQ(sources[0]->volume, 1);
  // By now the abandoned fade would have ended and stopped the channel.
  EXPECT_TRUE(channel.IsPlaying());
  channel.MuteForTheTime(2);
  world.Pass(1);
  EXPECT_EQ(sources[0]->volume, 0);
  // That makes 3 since the mute of 2 began, which leaves time for the volume to return.
  world.Pass(2);
  EXPECT_EQ(sources[0]->volume, 1);
  channel.FadeOutAndStop();
  world.Pass(1);
  EXPECT_FALSE(channel.IsPlaying());
}

}  // namespace
}  // namespace framework::Audio

/*
 * Checks how long skeletal animations, videos and particles last and what they tell when they end.
 * Each test adds one such component to an object, lets time pass to just before and just after the
 * expected end, and compares its state with the signals received.
 */
#include <gtest/gtest.h>

#include "Particles.h"
#include "SkeletalAnimation.h"
#include "SpriteRenderer.h"
#include "engine/video/VideoAnimation.h"
#include "engine/TestWorld.h"

namespace engine {
namespace {

struct StandInsTest : testing::Test {
  TestWorld world;
  SceneObject& object = world.scenes.Active().AddChild("figure");
};

TEST_F(StandInsTest, SkeletalAnimationsLastTheirTimeAndTellTheirEnd) {
  Sprite golden(std::make_shared<Texture>(1, 1));
  auto& picture = object.Add<SpriteRenderer>();
  auto& figure = object.Add<SkeletalAnimation>([&](SkeletalAnimation& figure) {
    figure.lengths = {{"win", 0.5f}, {"idle", 0.2f}};
    figure.skins = {{"gold", &golden}};
  });
  std::string ended;
  Connection connection = figure.Ended.Connect([&](const std::string& animation) {
    ended += animation + " ";
    // Dropped from within its own call, so that the idle loop, which starts next, adds nothing to
    // the string.
    connection.Drop();
    figure.PlayLoop("idle");
  });
  figure.PlayOnce("win");
  figure.SetSkin("gold");
  EXPECT_EQ(picture.sprite.Get(), &golden);
  world.Pass(0.4);
  EXPECT_EQ(figure.Current().animation, "win");
  EXPECT_EQ(ended, "");
  world.Pass(0.3);
  EXPECT_EQ(ended, "win ");
  EXPECT_EQ(figure.Current().animation, "idle");
  world.Pass(1);
  EXPECT_TRUE(figure.InProgress());
  figure.Stop();
  EXPECT_FALSE(figure.InProgress());
}

TEST_F(StandInsTest, VideosEndOrFail) {
  auto& video = object.Add<VideoAnimation>();
  int ends = 0;
  std::string failure;
  const auto ended = video.Ended.Connect([&] { ++ends; });
  const auto failed = video.Failed.Connect([&](const std::string& why) { failure = why; });
  video.Play();
  // Together with the second below this brackets the end: still playing at 19.5 seconds, over by
  // 20.5.
  world.Pass(19.5);
  EXPECT_TRUE(video.InProgress());
  EXPECT_NEAR(video.Position(), 19.5, 0.01);
  world.Pass(1);
  EXPECT_FALSE(video.InProgress());
  EXPECT_EQ(ends, 1);
  video.file = "missing.mp4";
  video.Play();
  EXPECT_FALSE(video.InProgress());
  EXPECT_EQ(failure, "There is no video missing.mp4");
}

TEST_F(StandInsTest, ParticlesFinishTheirFlight) {
  auto& sparks = object.Add<Particles>();
  world.Pass(0.5);
  // Stopping lets the particles in flight finish: they still play 0.5 seconds later, but not after
  // 1.2.
  sparks.Stop();
  world.Pass(0.5);
  EXPECT_TRUE(sparks.IsPlaying());
  world.Pass(0.7);
  EXPECT_FALSE(sparks.IsPlaying());
}

}  // namespace
}  // namespace engine

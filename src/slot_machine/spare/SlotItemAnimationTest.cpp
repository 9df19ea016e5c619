/*
 * Checks the icon animations in a TestWorld whose time moves only when a test steps it. Each test
 * puts components on the fixture's icon, starts them and looks at what is shown or how long it
 * took. The fixture's Play measures that length, and AddHiding attaches a handler whose object
 * shows whether start and stop were reported.
 */
#include <gtest/gtest.h>

#include "SlotItemCompositeAnimation.h"
#include "SlotItemEngineAnimatorAnimation.h"
#include "SlotItemSkeletalAnimation.h"
#include "SlotItemSpriteAnimation.h"
#include "SlotItemStateChanges.h"
#include "SlotItemVideoAnimation.h"
#include "engine/TestWorld.h"
#include "slot_machine/icons/SlotItemMotionBlur.h"

namespace slot_machine {
namespace {

struct SlotItemAnimationTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& icon = world.scenes.Active().AddChild("icon");

  // An animation that hides an object while it plays.
  engine::SceneObject& hidden = icon.AddChild("hidden");
  template <class Animation>
  Animation& AddHiding() {
    // The companion has to exist first, because the animation's setup points to it.
    auto& companion = icon.Add<SlotItemHideWhilePlay>();
    companion.hideWhilePlay = &hidden;
    return icon.Add<Animation>([&](Animation& made) { made.stateChangeHandler = &companion; });
  }
  // How long it plays.
  double Play(SlotItemAbstractAnimation& animation) {
    // Time moves in steps of 0.1, so a measured length may be up to one step too long. The
    // tolerances of 0.11 allow for that. An animation that ends within Play itself measures
    // exactly 0.
    const double begin = world.Now().game;
    animation.Play();
    while (animation.InProgress()) world.Step(0.1);
    return world.Now().game - begin;
  }
};

TEST_F(SlotItemAnimationTest, FiguresPlayAndIdle) {
  auto& figure = icon.Add<engine::SkeletalAnimation>();
  auto& animation = icon.Add<SlotItemSkeletalAnimation>([](auto& made) {
    made.idle = "idle";
    made.main = "jump";
    made.duration = 0.5;
  });
  world.Pass(0.3);
  // Nothing was played yet, so the figure idles and has been switched off to save work.
  EXPECT_FALSE(figure.IsEnabled());
  animation.Play();
  world.Pass(0.3);
  // Only 0.3 of the 0.5 seconds are over, so the main animation must still run on an enabled
  // figure.
  EXPECT_EQ(figure.Current().animation, "jump");
  EXPECT_TRUE(figure.IsEnabled());
  // This second Play comes in the middle of the first. A full 0.5 is expected, not the 0.2 that
  // were left.
  EXPECT_NEAR(Play(animation), 0.5, 0.11) << "it began anew";
  EXPECT_EQ(figure.Current().animation, "idle");
  animation.PlayOneShot("wave", true, 1);
  EXPECT_EQ(figure.Current().animation, "wave");
  // The looped animation was given a whole second, and Stop has to bring back the idle one before
  // that.
  animation.Stop();
  EXPECT_EQ(figure.Current().animation, "idle");
}

TEST_F(SlotItemAnimationTest, SeveralAreAsLongAsTheLongestOrAsTold) {
  auto& composite = icon.Add<SlotItemCompositeAnimation>();
  for (const float length : {1.f, 2.f}) {
    auto& part = icon.Add<SlotItemEngineAnimatorAnimation>();
    part.animator = &icon.Add<engine::Animator>();
    part.animationLength = length;
    composite.animations.push_back(&part);
  }
  // No duration is set, so the longer of the parts, with 1 and 2 seconds, decides.
  EXPECT_NEAR(Play(composite), 2, 0.11);
  composite.duration = 0.5;
  EXPECT_NEAR(Play(composite), 0.5, 0.11);
  // The first part lasts 1 second and must outlive the composite, which ended after 0.5.
  EXPECT_TRUE(composite.animations[0]->InProgress());
}

TEST_F(SlotItemAnimationTest, VideosStandBeforeTheyPlay) {
  engine::SceneObject& screen = icon.AddChild("screen");
  auto& video = screen.Add<engine::VideoAnimation>();
  video.length = 0.5;
  auto& animation = icon.Add<SlotItemVideoAnimation>([&](auto& made) {
    made.movieTexture = &video;
    made.waitBeforeStartVideo = 0.3f;
    made.waitBeforeDisableVideoAfterEnd = 0.2f;
  });
  // The screen has to be hidden before the first Play, without any step of the world.
  EXPECT_FALSE(screen.IsActive());
  animation.Play();
  world.Pass(0.2);
  EXPECT_TRUE(screen.FindNamed("Video")) << "its first picture";
  // Only 0.2 of the 0.3 seconds of waiting are over, so the video is shown but held at its start.
  EXPECT_EQ(video.Position(), 0);
  // The animation begins anew: 0.3 before the video, 0.5 of video and 0.2 after it make 1. Several
  // waits in a row can each run over, hence the wider tolerance.
  EXPECT_NEAR(Play(animation), 1, 0.21);
  EXPECT_FALSE(screen.IsActive());
}

TEST_F(SlotItemAnimationTest, WhatIsMissingTakesNoTime) {
  // No animator is set, so the animation ends before the world takes a step.
  EXPECT_EQ(Play(AddHiding<SlotItemSpriteAnimation>()), 0);
  EXPECT_TRUE(hidden.IsActive());
}

// Moves the icon and then fails, to show what a half-finished animation leaves behind.
struct Broken : SlotItemAbstractAnimation {
  engine::Task<> Process() override {
    Owner().transform.SetPosition(engine::Vector3(1, 0));
    // Puts the failure into a later step of the world instead of the call to Play.
    co_await engine::NextFrame();
    throw std::runtime_error("broken");
  }
  void SetToInitialState() override { Owner().transform.SetPosition(engine::Vector3()); }
  DESCRIBE(Broken, (SlotItemAbstractAnimation))
};

TEST_F(SlotItemAnimationTest, WhatFailedRestsOnceItIsStopped) {
  auto& animation = AddHiding<Broken>();
  // The loop inside ends only if a failed animation no longer counts as in progress.
  Play(animation);
  EXPECT_EQ(world.TakeErrors(), "broken\n");
  // Stop must do its work even after the failure: the handler shows its object again and the icon
  // returns to its first position.
  animation.Stop();
  EXPECT_TRUE(hidden.IsActive());
  EXPECT_EQ(icon.transform.Position(), engine::Vector3());
}

TEST_F(SlotItemAnimationTest, BlurFollowsTheSpeed) {
  auto& blur = icon.Add<SlotItemMotionBlurSprite>();
  blur.blurRenderer = &icon.Add<engine::SpriteRenderer>();
  const auto move = [&](const engine::Vector3& way) {
    for (int i = 0; i < 10; ++i) {
      icon.transform.Move(way);
      world.Step(0.1);
    }
    return blur.blurRenderer->color.a;
  };
  // Moving 0.5 per step of 0.1 seconds is a speed of 5, for which an alpha of 0.5 is expected.
  EXPECT_NEAR(move({0, -0.5f}), 0.5, 1e-3);
  // Sideways movement must not blur, however fast it is.
  EXPECT_NEAR(move({2, 0}), 0, 1e-3);
  // This moves the icon's parent, so the icon's place within it stays the same and must not count
  // as speed.
  world.scenes.Active().transform.Move({0, -5, 0});
  world.Step(0.1);
  EXPECT_NEAR(blur.blurRenderer->color.a, 0, 1e-3) << "the phone was turned";
}

}  // namespace
}  // namespace slot_machine

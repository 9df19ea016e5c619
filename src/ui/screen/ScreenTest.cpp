/*
 * Runs the cross-fade and the screen lock in a test world of 320 by 180, with one camera and the
 * content folder mounted. Callbacks append words to a shared log, so that the order in which they
 * ran can be read off it, and Cover tells how opaque the old picture still is. The tests pass time
 * by hand between their checks.
 */
#include "CrossfadeEffect.h"
#include "ScreenLock.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/platform/Bundle.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"

namespace ui {
namespace {

using namespace engine;

struct ScreenTest : testing::Test {
  TestWorld world;
  std::string log;

  ScreenTest() {
    world.screen = {320, 180};
    world.assets.Mount("", OpenFolder("content"));
    world.scenes.Active().AddChild("Camera").Add<Camera>();
  }
  auto Note(const std::string& what) {
    return [this, what] { log += what + " "; };
  }
  // How much of the old screen lies over the new one.
  float Cover() {
    const auto* cover = world.Root().FindNamed("CrossfadeEffect");
    return cover ? cover->Find<SpriteRenderer>()->color.a : 0;
  }
};

TEST_F(ScreenTest, APictureOfTheOldSceneHidesHowTheNewOneIsMade) {
  SceneObject& red = world.scenes.Active().AddChild("Red");
  red.Add<SpriteRenderer>([](SpriteRenderer& picture) {
    picture.size = {50, 50};
    picture.color = {1, 0, 0, 1};
  });
  CrossfadeEffect::BeginEffect([&] {
    log += "covered ";
    red.SetActive(false);
  });
  // The picture of the first call isn't taken yet, but this callback runs at once, so "again"
  // comes before "covered".
  CrossfadeEffect::BeginEffect(Note("again"));
  EXPECT_EQ(log, "again ") << "one is under way";
  world.Pass(3);
  EXPECT_EQ(log, "again covered ");
  EXPECT_TRUE(CrossfadeEffect::IsActive()) << "until it is ended";
  const auto* back = world.Root().FindNamed("CrossfadeEffect")->Find<SpriteRenderer>().Get();
  // Red was switched off by the callback, so finding it here shows that the picture was taken
  // before the callback ran.
  EXPECT_EQ(back->sprite->texture->Pixel(100, 50), 0xff0000ff);
  EXPECT_NEAR(back->size.x / back->size.y, 16. / 9, 0.01);

  CrossfadeEffect::EndEffect(1, Note("faded"));
  // Neither cuts the fade short nor replaces its callback: both words are logged at the end, in
  // the order of the calls.
  CrossfadeEffect::EndEffect(0.1, Note("and"));
  world.Pass(0.7);
  // The fade is linear over 1 second, so 0.39 to 0.61 seconds of it are over by now: it begins a
  // little after EndEffect is called.
  EXPECT_NEAR(Cover(), 0.5, 0.11);
  world.Pass(0.7);
  EXPECT_EQ(log, "again covered faded and ");
  EXPECT_FALSE(CrossfadeEffect::IsActive());
  CrossfadeEffect::EndEffect(1, Note("nothing to end"));
  EXPECT_TRUE(log.ends_with("nothing to end "));
}

TEST_F(ScreenTest, ACrossfadeEndsWhateverFails) {
  const auto fade = [&] {
    CrossfadeEffect::StartEffect(
        0.2, [] { throw std::runtime_error("broken lobby"); }, Note("faded"));
    world.Pass(1);
    EXPECT_EQ(Cover(), 0);
  };
  fade();
  EXPECT_EQ(world.TakeErrors(), "broken lobby\n");
  // The second round shows that the failed callback hasn't left an effect under way.
  fade();
  EXPECT_EQ(log, "faded faded ");
  world.TakeErrors();
}

TEST_F(ScreenTest, WithoutItsTemplateThereIsNoPictureButTheScreenChanges) {
  world.assets.UnmountAll();
  CrossfadeEffect::StartEffect(0.5, Note("changed"), Note("faded"));
  world.Pass(1);
  EXPECT_EQ(log, "changed faded ");
  EXPECT_EQ(world.TakeErrors(), "CrossfadeEffect template is not loaded\n");
}

TEST_F(ScreenTest, ALockTakesAllTouchesAndOutlivesScenes) {
  // Answers every name with an empty scene, so that "next" can be loaded below.
  world.scenes.sources.push_back([](std::string_view) { return [](SceneObject&) {}; });
  // Before the first Lock there is no overlay, and this does nothing.
  ScreenLock::Unlock();
  SceneObject& button = world.scenes.Active().AddChild("Button");
  button.Add<BoxCollider>();
  button.Add<TouchItem>();
  const auto touched = [&] {
    world.Step(0.1);
    return Touches::WhatIsAt(world.screen / 2);
  };
  EXPECT_EQ(touched(), &button);
  ScreenLock::Lock();
  ScreenLock::Lock();
  EXPECT_NE(touched(), &button);
  EXPECT_TRUE(touched());
  world.scenes.Load("next");
  EXPECT_TRUE(touched());
  ScreenLock::Unlock();
  // The button went with its scene, so with the lock off nothing is left at the centre.
  EXPECT_FALSE(touched());
}

}  // namespace
}  // namespace ui

/*
 * Checks that a step gives the scene back as it found it, and that the dark lets touches through
 * to its target alone. The first test calls the step directly; the others ask Touches what lies at
 * a point of the screen, so that cameras, colliders and cover are tried together.
 */
#include <gtest/gtest.h>

#include "TutorialSpotlight.h"
#include "TutorialSteps.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Touches.h"

namespace lobby {
namespace {

struct Step : TutorialElementBasedOnObjects {
  bool IsReady() const override { return true; }
  bool CanStartTutorial() const override { return true; }
};

TEST(TutorialStepsTest, AStepLeavesTheSceneAsItWas) {
  engine::TestWorld world;
  engine::SceneObject& hand = world.Root().AddChild("Hand");
  engine::SceneObject& shown = world.Root().AddChild("Shown");
  engine::SceneObject& button = world.Root().AddChild("Button");
  // Hand begins hidden and Shown visible, though both are to be enabled: a stop that merely hid
  // them would fail on Shown.
  hand.SetActive(false);
  Step& step = world.Root().AddChild("Step").Add<Step>([&](Step& made) {
    made.objectsToEnable = {&hand, &shown};
    made.objectsToDisable = {&button};
  });
  world.Step(0.1);
  step.StartTutorial();
  EXPECT_TRUE(step.InProgress() && hand.IsActive() && shown.IsActive() && !button.IsActive());
  // Started twice, stopped once: had the second start remembered the objects anew, Hand would stay
  // active.
  step.StartTutorial();
  step.StopTutorial();
  EXPECT_TRUE(!step.InProgress() && !hand.IsActive() && shown.IsActive() && button.IsActive());
}

TEST(TutorialStepsTest, OnlyWhatAStepIsAboutCanBeTouched) {
  engine::TestWorld world;
  engine::SceneObject& scene = world.scenes.Active();
  scene.AddChild("Camera").Add<engine::Camera>();
  const auto add = [&](const char* name, float x) -> engine::SceneObject& {
    engine::SceneObject& button = scene.AddChild(name);
    button.transform.SetPosition({x, 0, 5});
    button.Add<engine::BoxCollider>();
    return button;
  };
  engine::SceneObject& meant = add("Meant", 3);
  add("Other", -3);
  engine::SceneObject& cover = scene.AddChild("Cover");
  cover.Add<engine::DarkCover>();
  // Radius 1 around x = 3 lights 2 to 4 and leaves -3 in the dark.
  cover.Add<TutorialSpotlight>([&](TutorialSpotlight& spotlight) { spotlight.targets = {{&meant, 1}}; });
  const auto touched = [&](float x) {
    world.Step(0.1);
    return engine::Touches::WhatIsAt(engine::Camera::Showing(world, 0)->ToScreen({x, 0, 0}))->name;
  };
  EXPECT_EQ(touched(3), "Meant");
  EXPECT_EQ(touched(-3), "Cover");
  // The hole goes along and now spans 0 to 2, so 3, where the target was, is dark.
  meant.transform.SetPosition({1, 0, 5});
  EXPECT_EQ(touched(1), "Meant");
  EXPECT_EQ(touched(3), "Cover");
}

// A window's camera sees more than the one that shows the dark.
TEST(TutorialStepsTest, WhatAnotherCameraShowsIsLitWhereThePlayerSeesIt) {
  engine::TestWorld world;
  engine::SceneObject& scene = world.scenes.Active();
  const auto addCamera = [&](int layer, float height, float depth) {
    scene.AddChild("Camera").Add<engine::Camera>([&](engine::Camera& camera) {
      camera.layers = uint64_t(1) << layer;
      camera.height = height;
      camera.depth = depth;
    });
  };
  const int windows = world.Layer("Windows");
  // The windows' camera sees twice the height, so lengths halve on the way to the dark's world:
  // the button at (8, 4) is lit at (4, 2).
  addCamera(0, 10, 2);
  addCamera(windows, 20, 1);
  engine::SceneObject& button = scene.AddChild("Button");
  button.layer = windows;
  button.transform.SetPosition(engine::Vector2{8, 4});
  button.Add<engine::BoxCollider>([](engine::BoxCollider& box) { box.size = {4, 1}; });
  engine::SceneObject& cover = scene.AddChild("Cover");
  cover.Add<engine::DarkCover>();
  cover.Add<TutorialSpotlight>([&](TutorialSpotlight& spotlight) { spotlight.targets = {{&button, 0}}; });
  world.Step(0.1);
  const auto touched = [&](float x, float y) {
    const auto* object = engine::Touches::WhatIsAt(engine::Camera::Showing(world, windows)->ToScreen({x, y}));
    return object ? object->name : "";
  };
  // The box spans 6 to 10 by 3.5 to 4.5, so 6.1 and 9.9 lie just within its ends.
  EXPECT_EQ(touched(8, 4) + touched(6.1f, 4) + touched(9.9f, 4), "ButtonButtonButton");
  // 5.9 and 4.6 lie just outside. (4, 2) is where the hole stands in the dark's own world, and
  // would be lit if the two worlds were mixed up.
  EXPECT_EQ(touched(5.9f, 4) + touched(8, 4.6f) + touched(4, 2), "CoverCoverCover") << "nor its neighbours";
}

}  // namespace
}  // namespace lobby

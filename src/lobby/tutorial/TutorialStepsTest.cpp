#include <gtest/gtest.h>

#include "TutorialSteps.h"
#include "engine/TestWorld.h"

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
  hand.SetActive(false);
  Step& step = world.Root().AddChild("Step").Add<Step>([&](Step& made) {
    made.objectsToEnable = {&hand, &shown};
    made.objectsToDisable = {&button};
  });
  world.Step(0.1);
  step.StartTutorial();
  EXPECT_TRUE(step.InProgress() && hand.IsActive() && shown.IsActive() && !button.IsActive());
  step.StartTutorial();
  step.StopTutorial();
  EXPECT_TRUE(!step.InProgress() && !hand.IsActive() && shown.IsActive() && button.IsActive());
}

}  // namespace
}  // namespace lobby

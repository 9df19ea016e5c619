/*
 * Runs a bar with a label and a follower through a reset, two overlapping values and a repeated
 * one. The world's time is passed by hand, so the bar can be looked at midway and at rest. A
 * counter on onProgressComplete shows how many values have been completed.
 */
#include "AnimatedProgressBar.h"
#include "engine/TestWorld.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"

namespace ui {
namespace {

using namespace engine;

TEST(AnimatedProgressBarTest, RunsToEachValueWithAnEffectOnItsEnd) {
  TestWorld world;
  SceneObject& root = world.scenes.Active();
  SceneObject& object = root.AddChild("Bar");
  auto& fill = object.AddChild("Fill").Add<SpriteRenderer>([](SpriteRenderer& picture) {
    picture.size = {4, 1};
  });
  auto& label = object.AddChild("Label").Add<TextMesh>();
  auto& bar = object.Add<AnimatedProgressBar>([&](AnimatedProgressBar& added) {
    added.progressBar = &object.Add<ProgressBar>([&](ProgressBar& shown) { shown.fills = {&fill}; });
    added.textLabel = &label;
  });
  SceneObject& spark = root.AddChild("Spark");
  spark.Add<AnimatedProgressFollower>([&](AnimatedProgressFollower& follower) { follower.progress = &bar; });
  int completed = 0;
  const Connection ends = bar.onProgressComplete.Connect([&] { ++completed; });

  // Shows the value without a tween, so the update finds the bar at rest and the follower stays
  // hidden.
  bar.Reset(0.125f);
  EXPECT_EQ(label.Text(), "12.5%");
  EXPECT_FALSE(spark.IsActive()) << "the bar is at rest";

  bar.SetValue(0.5f);
  // Only 0.2 of the 0.5 seconds of a run, so the bar is still between both values.
  world.Pass(0.2);
  EXPECT_GT(bar.RawValue(), 0.125f);
  EXPECT_LT(bar.RawValue(), 0.5f);
  EXPECT_TRUE(spark.IsActive());
  EXPECT_NEAR(spark.transform.Position().x, bar.progressBar->FillBounds().max.x, 0.001f);
  // Comes during the run to 0.5: the bar jumps to that target first, and 1.3 is clamped to 1.
  bar.SetValue(1.3f);
  EXPECT_EQ(bar.RawValue(), 0.5f) << "it goes on from there";
  EXPECT_EQ(completed, 0);
  // Longer than a whole run, so the second one ends here and both values are completed.
  world.Pass(0.7);
  EXPECT_EQ(bar.RawValue(), 1);
  EXPECT_EQ(completed, 2) << "one for each value";
  EXPECT_FALSE(spark.IsActive());
  // Equals the clamped target, so no run begins.
  bar.SetValue(1);
  world.Pass(0.7);
  EXPECT_EQ(completed, 2) << "nothing has changed";
}

}  // namespace
}  // namespace ui

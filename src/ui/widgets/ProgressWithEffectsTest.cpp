/*
 * A bar with a fill 10 units wide starts at 5 of 10, and each update logs its value when it calls
 * back. The log thus shows both when callbacks come and in which order, while the bar's value and
 * the effects are checked along the way.
 */
#include "ProgressWithEffects.h"
#include "engine/TestWorld.h"
#include "engine/picture/SpriteRenderer.h"

namespace ui {
namespace {

struct ProgressWithEffectsTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& object = world.scenes.Active().AddChild("Bar");
  engine::SceneObject& flash = object.AddChild("Flash");
  engine::ProgressBar& bar = object.Add<engine::ProgressBar>();
  ProgressWithEffects* progress = nullptr;
  std::string log;

  ProgressWithEffectsTest() {
    auto& fill = object.Add<engine::SpriteRenderer>();
    fill.size = {10, 1};
    // With the pivot at the left edge the fill grows to the right from 0, so a full bar ends at x
    // 10.
    fill.pivot = engine::Vector2(0, 0.5f);
    bar.fills = {&fill};
    progress = &object.Add<ProgressWithEffects>();
    progress->progressBar = &bar;
    progress->effect = &flash;
    progress->tailFX = &object.AddChild("Spark");
    progress->Init(5, 10);
  }
  void Update(int value) {
    progress->UpdateValue(value, [this, value] { log += std::to_string(value) + " "; });
  }
};

TEST_F(ProgressWithEffectsTest, GrowsAndFlashesAtItsEnd) {
  EXPECT_EQ(bar.Value(), 0.5f);
  Update(5);
  EXPECT_EQ(log, "5 ");
  Update(8);
  EXPECT_TRUE(flash.IsActive());
  world.Step(0.1);
  EXPECT_GT(bar.Value(), 0.5f);
  EXPECT_LT(bar.Value(), 0.8f);
  // After 0.1 of 0.3 seconds the growth to 8 is cut short. Its callback waits on and comes with
  // that of 10, in the order of the requests.
  Update(10);
  world.Pass(0.5);
  EXPECT_EQ(bar.Value(), 1);
  EXPECT_FLOAT_EQ(flash.transform.WorldPosition().x, 10);
  EXPECT_FALSE(flash.IsActive());
  EXPECT_EQ(log, "5 8 10 ");
}

TEST_F(ProgressWithEffectsTest, TheSparkFadesWhereItEnds) {
  const auto& spark = progress->tailFX->Add<engine::SpriteRenderer>();
  for (const int value : {8, 10}) {
    Update(value);
    world.Step(0.1);
    EXPECT_EQ(spark.color.a, 1);
    // From 0.5 the spark runs 0.5 seconds and from 0.8 it runs 0.8; with the fade of 0.3 both are
    // done in time.
    world.Pass(1.5);
    EXPECT_EQ(spark.color.a, 0);
  }
}

TEST_F(ProgressWithEffectsTest, ShrinksAtOnce) {
  Update(2);
  EXPECT_EQ(bar.Value(), 0.2f);
  // Nothing was growing, so the callback of 2 is kept for later.
  EXPECT_EQ(log, "");
  Update(8);
  // The bar is still growing towards 8, so this smaller value ends the growth and releases all
  // three callbacks at once.
  Update(1);
  EXPECT_EQ(log, "2 8 1 ");
  world.Pass(0.5);
  EXPECT_EQ(bar.Value(), 0.1f);
  EXPECT_EQ(log, "2 8 1 ");
}

}  // namespace
}  // namespace ui

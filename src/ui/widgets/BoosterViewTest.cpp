/*
 * A booster of 90 seconds and strength 3 is shown on a view with nodes for 2 and 3: the label must
 * read 1 minute 30, and the node for 3 alone must be active.
 */
#include "BoosterView.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

TEST(BoosterViewTest, ShowsStrengthAndTime) {
  engine::TestWorld world;
  engine::SceneObject& scene = world.scenes.Active();
  auto& view = scene.AddChild("View").Add<BoosterView>();
  auto& label = scene.AddChild("Time");
  label.Add<engine::TextMesh>();
  view.duration = &label.Add<MultiLabelText>();
  view.prefixKey = "0";
  engine::SceneObject &twice = scene.AddChild("x2"), &thrice = scene.AddChild("x3");
  view.viewNodes = {{2, {&twice}}, {3, {&thrice}}};
  view.ShowData({.duration = 90, .xp = 3});
  EXPECT_EQ(view.duration->Text(), "01:30");
  EXPECT_FALSE(twice.IsActive());
  EXPECT_TRUE(thrice.IsActive());
}

}  // namespace
}  // namespace ui

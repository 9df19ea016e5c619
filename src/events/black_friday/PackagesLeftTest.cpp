/*
 * Hides a counter in the middle of its roll and checks that it still ends at the right number.
 */
#include "BlackFridayWindow.h"
#include "engine/TestWorld.h"

namespace events::black_friday {
namespace {

TEST(PackagesLeftTest, ThePlatesAreRightHoweverShortlyTheyWereSeen) {
  engine::TestWorld world;
  engine::SceneObject& object = world.scenes.Active().AddChild("Counter");
  auto& plates = object.Add<ui::WheelTextRunnerView>();
  plates.reels = {&object.AddChild("Tens"), &object.AddChild("Ones")};
  auto& view = object.Add<PackagesLeftView>();
  view.packagesLeftTextRunner = &object.Add<ui::WheelTextRunner>();
  view.packagesLeftTextRunner->view = &plates;

  int left = 96;
  view.Show([&left] { return left; });
  world.Pass(2);
  object.SetActive(false);
  left = 36;
  // The first showing is too short for the roll from 96 to 36 and hides it halfway; the second has
  // time to put it right.
  for (const double seconds : {0.4, 2.}) {
    object.SetActive(true);
    world.Pass(seconds);
    object.SetActive(false);
    world.Pass(1);
  }
  std::string shown;
  for (const auto& drum : plates.reels)
    shown += std::to_string((std::lround(drum->transform.Rotation().x / 36) + 10) % 10);
  EXPECT_EQ(shown, "36");
}

}  // namespace
}  // namespace events::black_friday

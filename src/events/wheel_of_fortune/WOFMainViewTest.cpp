/*
 * Plays made-up server results on the wheel of the real window and checks which cabins end up
 * under its arms. The fixture hangs the wheel on the test world's root and gives each of twelve
 * cabins its own number as coins, so that a label tells which cabin it is. Turn() runs one spin on
 * the world's clock, and CabinAt() then finds the cabin by geometry.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "WOFMainView.h"
#include "app/services/TestGame.h"

namespace events::wheel_of_fortune {
namespace {

// The wheel of the real window, each of whose cabins holds as many coins as its number says.
struct WOFMainViewTest : testing::Test {
  backend::Server server{{.seed = 1}};
  app::TestGame game{server};
  engine::TestWorld& world = game.world;
  engine::Ref<WOFMainView> wheel;

  WOFMainViewTest() {
    world.assets.Mount("wheel_of_fortune", engine::OpenFolder("content/bundles/wheel_of_fortune"));
    auto& window = world.assets.Find<engine::SceneObject>("wheel_of_fortune:WOFWindow")->Clone(world.Root());
    wheel = window.Find<WOFMainView>(engine::SceneObject::Among::All);
    wheel->Owner().SetParent(world.Root());
    app::IWOFConfiguration config;
    for (int i = 0; i < 12; ++i) config.sectors.push_back(i);
    wheel->UpdateData(config);
  }
  void Turn(const WOFMakeSpinResult& result) {
    wheel->StartSpin();
    // The wheel turns freely for a while before it learns the result, as it does when the server
    // takes its time.
    world.Pass(2);
    const engine::TaskHandle turning =
        wheel->Run(wheel->SetWinSectors(std::make_shared<IWOFMakeSpinResult>(result)));
    world.Pass(10);
    EXPECT_FALSE(turning.IsRunning());
  }
  // What is in the cabin to which an arm points.
  std::string CabinAt(const engine::Ref<WOFWinSector>& arm) const {
    const auto directionOf = [](const engine::Vector2& way) { return std::atan2(way.y, way.x); };
    const engine::Vector3 hub = wheel->Owner().transform.WorldPosition();
    const float direction = directionOf((arm->Owner().transform.ToWorld({0, 1, 0}) - hub).Flat());
    const auto offArm = [&](const engine::Ref<WOFSector>& cabin) {
      const float way = directionOf((cabin->Owner().transform.WorldPosition() - hub).Flat());
      // The remainder folds the difference into half a turn either way: directions of 3.1 and -3.1
      // are about 0.08 apart, not 6.2.
      return std::abs(std::remainder(way - direction, 2 * float(M_PI)));
    };
    const auto cabins = wheel->Owner().FindAll<WOFSector>();
    const auto nearest = std::ranges::min_element(cabins, {}, offArm);
    EXPECT_LT(offArm(*nearest), 0.01);
    return (*nearest)->mainLabel->Text();
  }
};

TEST_F(WOFMainViewTest, EachArmPointsToTheCabinThatTheServerChose) {
  const struct {
    std::vector<int> activeSectors, sectors;
    int main;
  } spins[] = {
      {{}, {7}, 7}, {{1}, {2, 7}, 7}, {{2}, {7, 11}, 7}, {{1, 2}, {2, 7, 11}, 7}, {{1, 2}, {7, 0, 4}, 0}};
  // The arms stand at fixed distances: with cabin 7 under the main one, the others have (7 + 7) %
  // 12 = 2 and (7 + 4) % 12 = 11, even while they are locked. The last spin has its main cabin at
  // 0.
  for (const auto& [activeSectors, sectors, main] : spins) {
    Turn({.activeSectors = activeSectors, .sectors = sectors});
    EXPECT_EQ(CabinAt(wheel->defaultSector), std::to_string(main));
    EXPECT_EQ(CabinAt(wheel->coinsSector), std::to_string((main + 7) % 12));
    EXPECT_EQ(CabinAt(wheel->friendsSector), std::to_string((main + 4) % 12));
  }
}

TEST_F(WOFMainViewTest, AResultThatDoesNotFitIsRefused) {
  const struct {
    std::vector<int> activeSectors, sectors;
  } wrong[] = {{{}, {}}, {{}, {12}}, {{}, {1, 2, 3, 4}}, {{1}, {1}}};
  // In turn: no cabin at all, a number past the last cabin (11), more cabins than arms, and one
  // cabin where two arms are unlocked.
  for (const auto& [activeSectors, sectors] : wrong) {
    Turn({.activeSectors = activeSectors, .sectors = sectors});
    EXPECT_EQ(world.TakeErrors(), "Wrong win sectors count\n");
    // A refused result leaves the wheel turning, so it is stopped before the next spin.
    wheel->Run(wheel->StopSpin());
    world.Pass(10);
  }
}

}  // namespace
}  // namespace events::wheel_of_fortune

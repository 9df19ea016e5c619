#include <gtest/gtest.h>

#include "GameStateSwitcher.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

TEST(GameStateSwitcherTest, TheCoverStaysForItsTime) {
  const struct {
    bool hasCover;
    double readyAfter;
    float additionalTime;
    double liftedAfter;
  } cases[] = {{true, 0.5, 1, 3}, {true, 3, 1, 4}, {false, 0.5, 1, 1.5}};
  for (const auto& [hasCover, readyAfter, additionalTime, liftedAfter] : cases) {
    SCOPED_TRACE(liftedAfter);
    engine::TestWorld world;
    auto& cover = world.Root().AddChild("cover");
    auto& reels = world.Root().AddChild("reels");
    auto& bonusGame = world.Root().AddChild("bonus");
    auto& screen = world.Root().AddChild("screen").Add<GameStateSwitcher>([&](GameStateSwitcher& added) {
      if (hasCover) added.loading = {&cover};
      added.slots = {&reels};
      added.bonusGame = {&bonusGame};
    });
    world.Pass(readyAfter);
    screen.HideLoading(additionalTime)->Play();
    screen.state = true;
    while (screen.CurrentState() == app::StateSwitcherState::Loading) world.Step(0.05);
    EXPECT_NEAR(world.Now().game, liftedAfter, 0.11);
    EXPECT_EQ(screen.CurrentState(), app::StateSwitcherState::BonusGame);
    EXPECT_TRUE(bonusGame.IsActive() && !reels.IsActive());
    EXPECT_NE(cover.IsActive(), hasCover);
  }
}

}  // namespace
}  // namespace slot_machine

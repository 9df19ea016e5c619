/*
 * Checks when the loading cover lifts and what is shown and allowed afterwards. Both tests play
 * the action of HideLoading in a world of their own and let its time pass by hand.
 */
#include <gtest/gtest.h>

#include "GameStateSwitcher.h"
#include "app/services/Game.h"
#include "engine/TestWorld.h"
#include "ui/windows/WindowManager.h"

namespace slot_machine {
namespace {

TEST(GameStateSwitcherTest, TheCoverStaysForItsTime) {
  const struct {
    bool hasCover;
    double readyAfter;
    float additionalTime;
    // The cover's minimum of 2 seconds is the default. Ready after 0.5, it waits 1.5 and 1 more,
    // so it lifts at 3. Ready after 3, only the additional second is left, which gives 4. Without
    // a cover it is 0.5 and 1.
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
    // Asked for under the cover, the bonus game must become the current state only when the cover
    // lifts.
    screen.state = true;
    while (screen.CurrentState() == app::StateSwitcherState::Loading) world.Step(0.05);
    // Leaves room for two steps of 0.05 seconds.
    EXPECT_NEAR(world.Now().game, liftedAfter, 0.11);
    EXPECT_EQ(screen.CurrentState(), app::StateSwitcherState::BonusGame);
    EXPECT_TRUE(bonusGame.IsActive() && !reels.IsActive());
    // Without hasCover the switcher doesn't know the object, which therefore stays active.
    EXPECT_NE(cover.IsActive(), hasCover);
  }
}

TEST(GameStateSwitcherTest, NobodyPlaysWhoHasLeftBeforeTheSlotOpens) {
  for (const bool hasLeft : {false, true}) {
    engine::TestWorld world;
    auto& windows = ui::WindowManager::Current();
    auto& screen = world.Root().AddChild("screen").Add<GameStateSwitcher>();
    screen.HideLoading(1)->Play();
    world.Pass(0.5);
    // The action is due after 1 second, so this comes halfway through its wait.
    if (hasLeft) world.Raise(app::Game::OnSceneLoadBegin(), std::string("Lobby"));
    world.Pass(1);
    // The slot leaves its loading state in both cases; only the right to open windows differs.
    EXPECT_EQ(screen.CurrentState(), app::StateSwitcherState::Slot);
    EXPECT_NE(windows.CanOpenWindows(), hasLeft);
  }
}

}  // namespace
}  // namespace slot_machine

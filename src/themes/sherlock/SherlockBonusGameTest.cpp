/*
 * Plays the Sherlock bonus game with steps given to the server, and checks the locks, the points
 * and the money after each round. The same visit serves all cases, so each one also shows that the
 * row was reset.
 */
#include <gtest/gtest.h>

#include "SherlockBonusGame.h"
#include "themes/SlotVisit.h"

namespace themes::sherlock {
namespace {

TEST(SherlockBonusGameTest, KeysOpenLocksAndAllElseIsPaid) {
  backend::Server server({.seed = 5});
  server.Switch("set exp 100000000");
  SlotVisit visit(server, "Sherlock");
  ASSERT_TRUE(visit.WaitUntilReady());
  auto& game = *visit.game.world.Root().Find<SherlockBonusGame>(engine::SceneObject::Among::All);
  // Only a bullet that has fully reached the active colour counts, not one that is still fading.
  const auto countOpenLocks = [&] {
    return std::ranges::count(game.bulletsController->bullets, game.bulletsController->activeColor,
                              [](const auto& bullet) { return bullet->color; });
  };
  // In the first case 5 + 10 makes 15 points, while 0 and -1 are keys. Seven keys still light only
  // five locks.
  const struct {
    std::string steps;
    std::string points;
    int keys;
  } cases[] = {{"5,0,10,-1", "15", 2}, {"0,0,0,0,0,0,0", "0", 5}, {"8", "8", 0}};
  for (const auto& [steps, points, keys] : cases) {
    SCOPED_TRACE(steps);
    const int64_t money = visit.BackendsMoney();
    int thing = 0;
    // No case expects -1, so a game that never opens fails.
    int64_t locks = -1;
    visit.play = [&] {
      if (!game.Owner().IsActive()) return;
      game.Find(thing++);
      locks = countOpenLocks();
    };
    server.Switch(R"(next Sherlock lose {"extra":{"sherlock.bonusGame":{"steps":[)" + steps +
                  R"(],"reward":150}}})");
    visit.display->Spin();
    visit.game.world.Step(0.1);
    EXPECT_TRUE(visit.WaitUntilReady());
    EXPECT_EQ(locks, keys);
    EXPECT_EQ(game.pointsController->points->Text(), points);
    EXPECT_EQ(visit.BackendsMoney(), money - 10 + 150);
    visit.ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::sherlock

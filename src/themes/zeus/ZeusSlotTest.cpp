/*
 * Plays whole spins on the Zeus machine and checks the wheel game, the framed pair and the
 * lightning. The hook visit->play taps or looks while a spin runs, and the expectations after
 * SpinToEnd look at what it gathered and at what is left in the scene.
 */
#include <gtest/gtest.h>

#include <set>

#include "ZeusBonusGame.h"
#include "ZeusExtraSpinActionFreezeIcons.h"
#include "ZeusFreeSpinFireLightning.h"
#include "themes/SlotVisit.h"

namespace themes::zeus {
namespace {

struct ZeusSlotTest : SlotTest {
  ZeusSlotTest() : SlotTest("Zeus", 7) {}
};

TEST_F(ZeusSlotTest, TheWheelsLightLampsAndDoublePointsAndPayTheServersReward) {
  // The order of the cases matters. The last two are refused before anything is reset, so they
  // expect the points, lamps and counter left by the fourth: the bets of the sixth have three
  // numbers, yet 8 is expected for the last character. In the first, 5 doubles twice to 20 and 4
  // once to 8, and the character at index 1, lit last, brings in its 20. In the third, the fourth
  // lamp is one too many, which logs the expected error, while the points still reach 16.
  const struct {
    std::string steps, bets;
    int64_t reward;
    std::string found;
    std::vector<int> lamps, points;
    bool fails = false;
  } cases[] = {{R"({"outer":1,"inner":1},{"outer":1,"inner":0},{"outer":1,"inner":1})",
                "[4,5,6,8]",
                200,
                "20",
                {0, 3, 0, 0},
                {8, 20, 6, 8}},
               {R"({"outer":3,"inner":2})", "[4,5,6,0]", 70, "0", {0, 0, 0, 1}, {4, 5, 12, 0}},
               {R"({"outer":0,"inner":0},{"outer":0,"inner":0},{"outer":0,"inner":0},{"outer":0,"inner":0})",
                "[1,1,1,1]",
                160,
                "16",
                {3, 0, 0, 0},
                {16, 1, 1, 1},
                true},
               {"", "[4,5,6,8]", 30, "0", {0, 0, 0, 0}, {4, 5, 6, 8}},
               {R"({"outer":4,"inner":0})", "[4,5,6,8]", 50, "0", {0, 0, 0, 0}, {4, 5, 6, 8}, true},
               {R"({"outer":1,"inner":0})", "[4,5,6]", 60, "0", {0, 0, 0, 0}, {4, 5, 6, 8}, true}};
  auto& game = Find<ZeusBonusGame>();
  visit->play = [&] {
    if (!game.Owner().IsActive()) return;
    game.TurnWheel();
    game.TurnWheel();  // a second tap
  };
  for (const auto& [steps, bets, reward, found, lamps, points, fails] : cases) {
    SCOPED_TRACE(steps);
    const int64_t money = visit->BackendsMoney();
    SpinToEnd(R"(lose {"extra":{"zeus.bonusGame":{"steps":[)" + steps + R"(],"extra":{"bets":)" + bets +
              R"(},"reward":)" + std::to_string(reward) + "}}}");
    // The server's reward is paid whatever the wheels show, also for refused data.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + reward);
    visit->ExpectBalance();
    EXPECT_EQ(game.pointsController->points->Text(), found);
    for (size_t i = 0; i < 4; ++i) {
      EXPECT_EQ(game.characters[i]->LampsOn(), lamps[i]) << i;
      EXPECT_EQ(game.characters[i]->Points(), points[i]) << i;
    }
    const auto errors = visit->game.world.TakeErrors();
    EXPECT_EQ(errors != "", fails) << errors;
  }
}

TEST_F(ZeusSlotTest, APairHoldsInItsFrameUntilTheReelsHaveSpunAgain) {
  const auto& frame = *Find<ZeusExtraSpinActionFreezeIcons>().doubleFrame;
  std::set<size_t> held;
  visit->play = [&] {
    if (frame.CurrentState() == "Held")
      held.insert(size_t(std::ranges::count_if(
          visit->game.world.Root().FindAll<slot_machine::SimpleSlotIcon>(), [](const auto& icon) {
            return icon->Owner().name.starts_with("Frozen") && icon->Owner().IsActiveInHierarchy();
          })));
  };
  SpinToEnd("respin");
  EXPECT_EQ(visit->spins->respins, 2);
  // Must hold before the next line, which reads the first element. The set is sorted, so that
  // element is the smallest count seen while the frame was held.
  ASSERT_FALSE(held.empty());
  EXPECT_GE(*held.begin(), 2u);
  // Gives the frame time to close after the last respin.
  visit->game.world.Pass(1);
  EXPECT_EQ(frame.CurrentState(), "None");
  EXPECT_FALSE(Find<ZeusPairFreezeIcons>().GetItem({1, 0}, true));
}

TEST_F(ZeusSlotTest, LightningCoversTheReelBelowTheTopmostDrum) {
  const auto& lightning = Find<ZeusFreeSpinFireLightning>();
  int struck = 0;
  visit->play = [&] {
    for (int reel = 0; reel < 5; ++reel) {
      // Looks for the first row with lightning; 3 means that the reel has none.
      int top = 0;
      while (top < 3 && !lightning.GetItem({reel, top})) ++top;
      if (top == 3) continue;
      ++struck;
      for (int row = top; row < 3; ++row) {
        ASSERT_TRUE(lightning.GetItem({reel, row}));
        // Rests on the default lightningItemIds, 10 to 12 by row.
        EXPECT_EQ(lightning.GetItem({reel, row})->ItemId(), 10 + top);
      }
    }
  };
  SpinToEnd("free respin respin lose");
  // Counts sightings, one per reel and call of the hook, not strikes, so only more than zero can
  // be asked.
  EXPECT_GT(struck, 0);
  EXPECT_GE(visit->spins->free, 10);
  // Lightning from any row reaches the bottom one, so an empty row 2 shows that the whole reel is
  // free.
  for (int reel = 0; reel < 5; ++reel) EXPECT_FALSE(lightning.GetItem({reel, 2}));
}

}  // namespace
}  // namespace themes::zeus

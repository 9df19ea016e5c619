/*
 * Plays whole spins on the Classic machine and compares what the screen shows with the balance.
 * The fixture's play callback turns the wheel whenever it is active, so that a spin with a bonus
 * game can end; the first test puts in its own callback to tap twice and read the lights.
 */
#include <gtest/gtest.h>

#include "ClassicSlotBonusGame.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/reels/SeparateReel.h"
#include "themes/SlotVisit.h"

namespace themes::classic {
namespace {

struct ClassicSlotTest : SlotTest {
  ClassicSlotTest() : SlotTest("Classic") {
    visit->play = [this] {
      if (Wheel().Owner().IsActive()) Wheel().TurnWheel();
    };
  }
  ClassicSlotBonusGame& Wheel() { return Find<ClassicSlotBonusGame>(); }
  int ShownMultiplier() {
    return visit->game.world.Root().Find<slot_machine::SeparateReel>()->Visual()->GetItem(0, 0)->ItemId();
  }
};

TEST_F(ClassicSlotTest, TheWheelStopsWhereTheServerSaysAndPaysItsReward) {
  const std::string values = R"("couldBe":[50,5,10,6,15,5,20,8,10,5,25,6,12,8,15,5,10])";
  // The bet is 10, so steps 4 and 10 are worth 15 + 25 = 40 bets, or 400. Step 17 has no sector:
  // Prepare throws before it resets the points, so the 40 of the case before stays, and the reward
  // is paid all the same.
  const struct {
    std::string game;
    int64_t reward;
    std::string points;
    std::vector<size_t> shining;
    bool fails = false;
  } cases[] = {{R"({"steps":[16],"reward":100,)" + values + "}", 100, "10", {0, 16}},
               {R"({"steps":[0],"reward":500,)" + values + "}", 500, "50", {0, 1}},
               {R"({"steps":[4,10],"reward":400,)" + values + "}", 400, "40", {10, 11}},
               {R"({"steps":[17],"reward":70,)" + values + "}", 70, "40", {}, true},
               {R"({"steps":[],"reward":30,)" + values + "}", 30, "0", {}}};
  for (const auto& [game, reward, points, shining, fails] : cases) {
    SCOPED_TRACE(game);
    const int64_t money = visit->BackendsMoney();
    std::vector<size_t> lit;
    visit->play = [&] {
      if (!Wheel().Owner().IsActive()) return;
      Wheel().TurnWheel();
      Wheel().TurnWheel();  // a second tap
      // Only the lights of the last turn count. Sector 16 lights 16 and 0, which are collected in
      // rising order.
      if (Wheel().StepsLeft() > 0 || !Wheel().InProgress()) return;
      lit.clear();
      for (size_t i = 0; i < Wheel().lines.size(); ++i)
        if (Wheel().lines[i]->CurrentState() == "win") lit.push_back(i);
    };
    SpinToEnd(R"(lose {"extra":{"classic.bonusGame":)" + game + "}}");
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + reward);
    visit->ExpectBalance();
    EXPECT_EQ(lit, shining);
    EXPECT_EQ(Wheel().pointsController->points->Text(), points);
    const auto errors = visit->game.world.TakeErrors();
    EXPECT_EQ(errors != "", fails) << errors;
  }
}

TEST_F(ClassicSlotTest, TheMultiplierLandsWithTheReels) {
  SpinToEnd(R"(lose {"extra":{"classic.multiplier":20}})");
  EXPECT_EQ(ShownMultiplier(), 20);
  SpinToEnd(R"(lose {"extra":{"classic.multiplier":7}})");
  EXPECT_EQ(ShownMultiplier(), 20) << "there is no 7";

  // No result arrives here, so it is SpinFailed, not OnSpinEnd, that must stop the multiplier,
  // whose action holds the queue.
  server.Switch("fail slot.spin 500");
  visit->display->Spin();
  visit->game.world.Pass(1);
  EXPECT_TRUE(visit->WaitUntilReady(60)) << "it doesn't hold the machine for ever";
  EXPECT_NE(visit->game.world.TakeErrors(), "");
  server.Switch("ok");

  SpinToEnd("free");
  const int last = ShownMultiplier();
  EXPECT_EQ(visit->spins->free, 10);
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(ShownMultiplier(), last) << "as the player left it";
}

}  // namespace
}  // namespace themes::classic

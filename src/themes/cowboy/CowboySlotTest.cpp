/*
 * Plays spins on the Cowboy machine and compares reels, clocks and counters with what the server
 * sent. The trains that meet are tested with icons laid by hand and with the parser's actions
 * queued directly, because positions and times must be exact. Two tests open the visit anew to see
 * that the clocks keep their phase.
 */
#include <gtest/gtest.h>

#include "CowboyBonusGame.h"
#include "ReSpinCowboy3x3Icon.h"
#include "app/slot/SpinAnimationInARow.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "slot_machine/reel_actions/CowboyRailItem.h"
#include "slot_machine/reel_actions/ExtraSpinActionCowboyTrains.h"
#include "themes/SlotVisit.h"

namespace themes::cowboy {
namespace {

using slot_machine::CowboyRailItem;
using slot_machine::ExtraSpinActionCowboyTrains;

struct CowboySlotTest : SlotTest {
  CowboySlotTest() : SlotTest("Cowboy") {}
  // The reels that show a wild in this row.
  std::string WildReels(int row) {
    // Reel numbers in rising order, such as "034"; icons without a rail item are passed over.
    std::string reels;
    for (int reel = 0; reel < visit->machine->ReelsCount(); ++reel) {
      const auto rail = visit->machine->GetItem({reel, row})->GameObject().Get<CowboyRailItem>();
      if (rail && rail->IsWild()) reels += std::to_string(reel);
    }
    return reels;
  }
};

TEST_F(CowboySlotTest, ATrainLeavesWildsUntilTheNextSpin) {
  SpinToEnd(R"(lose {"with":"cowboy.trains"})");
  EXPECT_GT(Find<ExtraSpinActionCowboyTrains>().TrainsInSight(), 0);
  EXPECT_NE(WildReels(0) + WildReels(1) + WildReels(2), "");
  visit->ExpectBalance();
  SpinToEnd("lose");
  EXPECT_EQ(Find<ExtraSpinActionCowboyTrains>().TrainsInSight(), 0);
}

TEST_F(CowboySlotTest, TrainsMeetHalfwayAndLightAllThatTheyWouldHavePassed) {
  auto& trains = Find<ExtraSpinActionCowboyTrains>();
  // Icon 11 sends its train to the right, 12 to the left: 11 on reel 3 lights 3 and 4, 12 on reel
  // 1 lights 0 and 1. Trains that face each other stop early but light both whole paths, so 11 on
  // reel 1 and 12 on reel 2 light all five in 0.6 seconds. Back to back, on reels 1 and 3, they
  // leave out reel 2.
  const struct {
    std::vector<std::pair<int, int>> icons;  // reel, icon
    std::string wilds;
    double seconds;
  } cases[] = {
      {{{3, 11}}, "34", 3},
      {{{1, 12}}, "01", 3},
      {{{0, 11}, {1, 11}}, "01234", 3},
      {{{0, 11}, {4, 12}}, "01234", 1.5},
      {{{1, 11}, {2, 12}}, "01234", 0.6},
      {{{0, 11}, {2, 12}, {4, 12}}, "01234", 1.5},
      {{{1, 12}, {3, 11}}, "0134", 3},
  };
  for (const auto& [icons, wilds, seconds] : cases) {
    SCOPED_TRACE(wilds);
    // Clears the trains and wilds of the case before.
    SpinToEnd("lose");
    namespace Cells = slot_machine::SlotMachineExtension;
    // The row is filled with icon 8 first, so that only the icons of the case send trains.
    for (int reel = 0; reel < 5; ++reel) Cells::ReplaceItem(*visit->machine, {reel, 1}, 8);
    for (const auto& [reel, icon] : icons) Cells::ReplaceItem(*visit->machine, {reel, 1}, icon);
    const auto run = std::make_shared<app::SpinAnimationInARow>();
    const auto spin = std::make_shared<app::SlotSpinResult>();
    spin->extra = framework::JsonObject(R"({"cowboy.trains":[{}]})");
    trains.TryParse({visit->machine, spin, nullptr}, *run);
    const double begin = visit->game.world.Now().game;
    visit->machine->Enqueue(run);
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(WildReels(1), wilds);
    EXPECT_NEAR(visit->game.world.Now().game - begin, seconds + 0.7, 0.5);
  }
}

TEST_F(CowboySlotTest, AtNoonTheReelsInTheMiddleAreOne) {
  const auto usual = visit->machine->CurrentReels();
  for (int i = 0; i < 3; ++i) SpinToEnd("lose");
  EXPECT_EQ(Find<ClockPhase>().now, 3);
  // The fourth spin brings noon, which StopGlowAtNoon turns into 0 on this side only: the server
  // counts on, and the spin after it shows 5.
  SpinToEnd("respin");
  EXPECT_EQ(visit->machine->ReelsCount(), 3);
  EXPECT_EQ(Find<ClockPhase>().now, 0) << "the duel ends the noon";
  const auto& map = *visit->machine->LastSpinParameters()->Spin();
  EXPECT_EQ(visit->machine->GetItem({1, 0})->ItemId(), map.GetReelWindowState(1).front());
  EXPECT_EQ(visit->machine->GetItem({2, 2})->ItemId(), map.GetReelWindowState(2).back());
  visit->ExpectBalance();
  SpinToEnd("lose");
  EXPECT_EQ(visit->machine->CurrentReels(), usual);
  EXPECT_EQ(Find<ClockPhase>().now, 5);

  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Find<ClockPhase>().now, 5);
}

TEST_F(CowboySlotTest, ClocksOnTheReelsKeepTheirTime) {
  // Spins until a clock icon is in sight and the hand is away from 0. At a multiple of 4, a clock
  // that was never set would look right as well.
  do {
    SpinToEnd("lose");
  } while (slot_machine::SlotMachineExtension::GetItems(*visit->machine, 10).empty() ||
           Find<ClockPhase>().now % 4 == 0);
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  std::set<float> angles;
  for (const auto& clock : visit->game.world.Root().FindAll<ClockIconPhaseController>())
    angles.insert(clock->hourArrow->transform.Angle());
  EXPECT_EQ(angles.size(), 1u) << "with that of the station";
}

TEST_F(CowboySlotTest, EachBulletBringsTheNextPrizeOfTheServer) {
  auto& game = Find<CowboyBonusGame>();
  // There are six bullets at first. Three shots with one bullet won leave 6 - 3 + 1 = 4, and 5 + 2
  // = 7 points. An unknown type costs a bullet and brings nothing.
  const struct {
    const char* steps;
    int bullets, points;
  } cases[] = {
      {R"({"type":"Money","reward":5},{"type":"nothing"},{"type":"bullet","reward":2})", 4, 7},
      {R"({"type":"what"})", 5, 0},
      {"", 6, 0},
  };
  for (const auto& [steps, bullets, points] : cases) {
    SCOPED_TRACE(steps);
    const int64_t money = visit->BackendsMoney();
    int bottle = 0;
    visit->play = [&] {
      if (game.Owner().IsActive() && bottle < 10) game.Shoot(bottle++);
    };
    SpinToEnd(std::string(R"(lose {"extra":{"cowboy.bonusGame":{"reward":700,"steps":[)") + steps + "]}}}");
    EXPECT_EQ(game.bulletController->ItemsCount(), bullets);
    EXPECT_EQ(game.pointsController->GetPoints(), points);
    // The balance follows the reward field, whatever the steps add up to.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 700);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::cowboy

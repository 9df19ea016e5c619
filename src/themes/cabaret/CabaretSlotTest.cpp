/*
 * Plays whole visits to the Cabaret slot against a test server and checks what the scene shows on
 * the way. Spin and server.Switch choose the answers, Step moves the visit on until a counter or
 * an object reaches the wanted state, and WaitUntilReady plays the rest. Most tests then compare
 * the balance.
 */
#include <gtest/gtest.h>

#include "CabaretBonusGame.h"
#include "CabaretFanSelectController.h"
#include "CabaretFreeSpinWildChanger.h"
#include "CabaretMoveBigIcon.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "themes/SlotVisit.h"

namespace themes::cabaret {
namespace {

struct CabaretSlotTest : SlotTest {
  CabaretSlotTest() : SlotTest("Cabaret") {}
  int IconAt(app::ItemLocation cell) {
    return slot_machine::SlotMachineExtension::GetItem(*visit->machine, cell)->ItemId();
  }
};

TEST_F(CabaretSlotTest, KissesTurnIconsWildBeforeTheRespin) {
  Spin(R"({"with":"girl_2"})");
  while (visit->spins->respins == 0) visit->Step();
  // Stepping stops as soon as the respin is counted, so the icons must already be 9 here, before
  // the rest is played.
  EXPECT_FALSE(slot_machine::SlotMachineExtension::GetItemsLocation(*visit->machine, 9).empty());
  EXPECT_TRUE(visit->WaitUntilReady());
  visit->ExpectBalance();
}

TEST_F(CabaretSlotTest, TheFlamingoDancesToTheLeftAndUshersAreWild) {
  auto& changer = Find<CabaretFreeSpinWildChanger>();
  // Outside free spins the usher keeps his id; the same call gives 12 once they run.
  EXPECT_EQ(changer.TryFindSubstituteForItem(1), 1);
  Spin("free");
  while (visit->spins->free < 2) visit->Step();
  EXPECT_EQ(changer.TryFindSubstituteForItem(1), 12);
  server.Switch(R"(next Cabaret {"with":"girl_1.currentReel"})");
  auto& flamingo = Find<CabaretMoveBigIcon>();
  while (flamingo.DancersInSight() == 0 && !visit->IsReady()) visit->Step();
  // The loop above also ends when the visit is ready, so a flamingo that never comes fails here
  // instead of stepping forever.
  EXPECT_GT(flamingo.DancersInSight(), 0);
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(flamingo.DancersInSight(), 0);
  Spin("lose");
  // The end of the free spins has emptied her list of places, so a plain spin must not bring her
  // back.
  EXPECT_EQ(flamingo.DancersInSight(), 0);
  EXPECT_TRUE(visit->WaitUntilReady());
  visit->ExpectBalance();
}

TEST_F(CabaretSlotTest, TheFlamingoDancesOnAfterAKiss) {
  const auto& flamingo = Find<CabaretMoveBigIcon>();
  // A reference, so that the loops see the count change while the visit steps.
  const int& free = visit->spins->free;
  Spin("free");
  while (free < 2) visit->Step();
  server.Switch(R"(next Cabaret {"with":"girl_1.currentReel"})");
  while (free < 3) visit->Step();
  server.Switch(R"(next Cabaret {"with":"girl_2"})");
  while (visit->spins->respins == 0) visit->Step();
  // Waiting for the count to leave this value puts the check below after the respin, in a later
  // free spin.
  const int kissed = free;
  while (free == kissed) visit->Step();
  EXPECT_GT(flamingo.DancersInSight(), 0);
}

// They aren't paid as stars yet.
TEST_F(CabaretSlotTest, UshersAreNoStarsInTheSpinThatWinsFreeSpins) {
  Spin("free");
  while (visit->spins->paid == 0 || visit->machine->CurrentReels()->InProgress()) visit->Step();
  const auto icons = Icons();
  // At least one usher has to be in sight, or finding no 12 below would prove nothing.
  EXPECT_GT(std::ranges::count(icons, 1), 0);
  EXPECT_EQ(std::ranges::count(icons, 12), 0);
}

// Some pick until each kind of prize has come. The fan also waits for whoever has left while its feathers
// flew, and closes when an answer fails.
TEST_F(CabaretSlotTest, APickedFeatherGivesWhatItHolds) {
  // A pointer, because reopening the visit below calls for a new lookup. The play callback
  // captures it by reference and so follows to the new fan.
  auto* fan = &Find<CabaretFanSelectController>();
  visit->play = [&] {
    if (fan->view->IsActive()) fan->feathers[2]->Open();
  };
  // A round that raises the free spin count held spins; any other is taken as coins. Twenty rounds
  // are the limit for seeing both.
  bool hadSpins = false, hadCoins = false;
  for (int i = 0; i < 20 && !(hadSpins && hadCoins); ++i) {
    const int before = visit->spins->free;
    Spin(R"(lose {"with":"cabaret.fan"})");
    EXPECT_TRUE(visit->WaitUntilReady());
    (visit->spins->free > before ? hadSpins : hadCoins) = true;
    EXPECT_EQ(visit->spins->picks, i + 1);
    visit->ExpectBalance();
  }
  EXPECT_TRUE(hadSpins && hadCoins);

  // With an empty callback nobody picks, so the fan stays open while the visit is reopened. The
  // old callback is kept to finish the round later.
  const auto pick = std::exchange(visit->play, [] {});
  Spin(R"(lose {"with":"cabaret.fan"})");
  while (!fan->view->IsActive()) visit->Step();
  visit->game.world.Pass(fan->feathersSpawnDelay + fan->delayBetweenFeathers);
  visit->Open();
  fan = &Find<CabaretFanSelectController>();
  visit->game.world.Pass(10);
  EXPECT_TRUE(fan->view->IsActive());
  visit->play = pick;
  EXPECT_TRUE(visit->WaitUntilReady());
  visit->ExpectBalance();
}

TEST_F(CabaretSlotTest, WhatHidNothingStaysAndIsMarked) {
  auto& game = Find<CabaretBonusGame>();
  int touched = 0;
  visit->play = [&] {
    if (game.Owner().IsActive() && touched < 3) game.Find(touched++);
  };
  // The second thing hides 0 and must stay, while the first, with 5, goes. The points add up to 5
  // + 0 + 3 = 8.
  Spin(R"(lose {"extra":{"cabaret.bonusGame":{"steps":[5,0,3],"reward":80}}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_FALSE(game.things[0]->IsActive());
  EXPECT_TRUE(game.things[1]->IsActive());
  EXPECT_TRUE(game.collectItem->IsActive());
  EXPECT_EQ(game.pointsController->points->Text(), "8");
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::cabaret

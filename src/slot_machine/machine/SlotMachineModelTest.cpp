/*
 * Checks how the machine keeps its bet per line on the server's list, and how the total bet
 * follows from the number of pay lines. The bets are given unsorted, yet stepping goes by value,
 * so one machine and one slot configuration serve the whole test.
 */
#include <gtest/gtest.h>

#include "SlotMachineModel.h"
#include "TestMachine.h"
#include "app/slot/SlotMachineExtension.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

TEST(SlotMachineModelTest, BetMovesAmongTheAvailableOnes) {
  engine::TestWorld world;
  auto& machine = TestMachine::Make(world);
  world.Pass(0.5);
  auto& slot = *machine.Configuration();
  slot.payLines.resize(25);
  slot.serverAvailableBets = {10, 50, 20, 100};
  slot.serverJackpotBets = {80, 40};

  const struct {
    int bet, next, previous, valid;
  } cases[] = {{20, 50, 10, 20}, {100, 100, 50, 100}, {10, 20, 10, 10}, {30, 50, 20, 20}, {35, 50, 20, 50}};
  // A bet off the list steps to its neighbours: 30 goes up to 50 or down to 20. It is valid as the
  // nearest one, 20, while 35 lies 15 from both 20 and 50 and becomes 50.
  for (const auto& [bet, next, previous, valid] : cases) {
    machine.SetCurrentBetForLine(bet);
    EXPECT_EQ(machine.GetNextBetForLine(), next) << bet;
    EXPECT_EQ(machine.GetPrevBetForLine(), previous) << bet;
    EXPECT_EQ(app::SlotMachineExtension::GetValidBetForLine(machine), valid) << bet;
  }
  int changes = 0;
  const auto counting = machine.OnBetChange.Connect([&] { ++changes; });
  machine.SetMaxBet();
  machine.IncreaseBet();
  EXPECT_EQ(changes, 2);
  EXPECT_TRUE(machine.UserChangeBet() && machine.IsMaxBet());
  EXPECT_EQ(machine.MinJackpoBet(), 2000);
  machine.SetBet(45);
  EXPECT_EQ(machine.CurrentBetForLine(), 50);
  EXPECT_EQ(changes, 3) << "the display counts to each";

  machine.SetCurrentBetForLine(2'000'000'000);
  // Two billion times 25 lines is beyond 32 bits, so the total has to be counted in 64.
  EXPECT_EQ(app::SlotMachineExtension::GetBet(machine), 50'000'000'000);
  slot.serverAvailableBets.clear();
  EXPECT_THROW(machine.ValidateBet(), framework::InvalidOperationError);
}

}  // namespace
}  // namespace slot_machine

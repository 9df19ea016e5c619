#include <gtest/gtest.h>

#include "SlotMachineModel.h"
#include "TestMachine.h"
#include "app/slot/SlotMachineExtension.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

using app::SlotMachineState;

TEST(SlotMachineModelTest, BetMovesAmongTheAvailableOnes) {
  engine::TestWorld world;
  auto& machine = world.Root().AddChild("machine").Add<TestMachine>();
  auto& slot = *machine.Configuration();
  slot.payLines.resize(25);
  slot.serverAvailableBets = {10, 50, 20, 100};
  slot.serverJackpotBets = {80, 40};

  const struct {
    int bet, next, previous, valid;
  } cases[] = {{20, 50, 10, 20}, {100, 100, 50, 100}, {10, 20, 10, 10}, {30, 50, 20, 20}, {35, 50, 20, 50}};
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

  machine.SetCurrentBetForLine(2'000'000'000);
  EXPECT_EQ(app::SlotMachineExtension::GetBet(machine), 50'000'000'000);
  slot.serverAvailableBets.clear();
  EXPECT_THROW(machine.ValidateBet(), framework::InvalidOperationError);
}

// A machine that does whatever the test says.
class Busy : public TestMachine {
 public:
  bool allLines = false, switching = false, busy = false, oneByOne = false, canStop = false;
  DESCRIBE(Busy, (TestMachine))

 protected:
  bool ShowsAllWinningLines() const override { return allLines; }
  bool SwitchesReels() const override { return switching; }
  bool IsBusy() const override { return busy; }
  bool ShowsLinesOneByOne() const override { return oneByOne; }
  bool CanStopReels() const override { return canStop; }
};

TEST(SlotMachineModelTest, StateTellsWhatTheSpinButtonMayDo) {
  engine::TestWorld world;
  auto& machine = world.Root().AddChild("machine").Add<Busy>();
  const auto state = [&](std::initializer_list<bool Busy::*> activities) {
    for (auto activity : {&Busy::allLines, &Busy::switching, &Busy::busy, &Busy::oneByOne, &Busy::canStop,
                          static_cast<bool Busy::*>(&Busy::isAutoSpin)})
      machine.*activity = std::ranges::count(activities, activity) > 0;
    return machine.State();
  };
  const auto autoSpin = static_cast<bool Busy::*>(&Busy::isAutoSpin);
  EXPECT_EQ(state({}), SlotMachineState::Ready);
  EXPECT_EQ(state({&Busy::busy}), SlotMachineState::Unstopable);
  EXPECT_EQ(state({&Busy::busy, &Busy::canStop}), SlotMachineState::Stopable);
  EXPECT_EQ(state({&Busy::oneByOne}), SlotMachineState::Ready);
  EXPECT_EQ(state({&Busy::oneByOne, &Busy::busy}), SlotMachineState::Stopable);
  EXPECT_EQ(state({&Busy::switching, &Busy::canStop}), SlotMachineState::Unstopable);
  EXPECT_EQ(state({&Busy::switching, &Busy::allLines}), SlotMachineState::Stopable);
  EXPECT_EQ(state({autoSpin}), SlotMachineState::StopableAutoSpin);
  EXPECT_EQ(state({autoSpin, &Busy::allLines}), SlotMachineState::StopableAutoSpin);
  machine.MachineLock().Lock();
  EXPECT_EQ(state({&Busy::allLines}), SlotMachineState::Unstopable);
  machine.MachineLock().Unlock();
  EXPECT_THROW(machine.MachineLock().Unlock(), framework::InvalidOperationError);
}

}  // namespace
}  // namespace slot_machine

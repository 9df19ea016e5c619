/*
 * Turns the five reels of a test machine in simulated time and checks which icons they show, when
 * they land and how often the end is reported. The fixture gives the reels strips and a first
 * state; each test then chooses a map, wraps it in spin parameters and hands it to Turn. Time
 * passes only when the test steps the world, so between two steps the reels can be looked at in
 * mid-spin. What is shown is read from the icons themselves, not from the strips.
 */
#include <gtest/gtest.h>

#include "TestReels.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

const std::vector<int> ids{1, 2, 3, 4, 5, 6, 7, 8, 9, 100, 200};

// The reels of the first slot.
struct SlotMachineReelsTest : testing::Test {
  // The order matters: machine is made in world, and reels refers to what machine holds.
  engine::TestWorld world;
  ReelsMachine& machine = ReelsMachine::Make(world);
  SlotMachineReels& reels = *machine.reels;

  // SetupStrips has to come before ChooseMap, which draws its offsets from the strips' length.
  // SetupState then puts icons into the windows, which the tests compare with later.
  SlotMachineReelsTest() {
    machine.SetupStrips(ids, 40);
    world.Step(0.01);
    reels.SetupState(machine.ChooseMap(ids));
  }

  // The limit of 2000 steps turns a reel that doesn't stop into a failed test instead of an
  // endless loop.
  void PassUntilStopped(double step) {
    for (int i = 0; reels.InProgress() && i < 2000; ++i) world.Step(step);
    EXPECT_FALSE(reels.InProgress());
  }
  // When each reel begins to land, counted from now.
  std::vector<double> StopTimes() {
    // A reel lands in the step in which its loop rotation changes to None, so a time is exact to
    // 1/60 s. A reel that already stands at the start keeps 0. The index follows visualReels, the
    // order of starting.
    const double begin = world.Now().game;
    std::vector<double> times(5, 0);
    std::vector<bool> turned(5);
    while (reels.InProgress()) {
      world.Step(1. / 60);
      for (size_t i = 0; i < times.size(); ++i) {
        const bool turns =
            reels.visualReels[i]->GetVisual().loopRotation != ReelWindowVisualLoopTotation::None;
        if (turned[i] && !turns) times[i] = world.Now().game - begin;
        turned[i] = turns;
      }
    }
    return times;
  }
};

TEST_F(SlotMachineReelsTest, LandOnTheResultEachTime) {
  for (int spin = 0; spin < 1000; ++spin) {
    const auto map = machine.ChooseMap(ids);
    machine.Turn(machine.MakeResult(map));
    // Spins 0, 50, 100 and so on run their full time; the others are stopped early, some before
    // the first step.
    if (spin % 50) {  // a few take their time
      for (int i = world.random.Range(0, 8); i > 0; --i) world.Step(0.05);
      reels.Stop();
    }
    // Steps of uneven length, as on a slow device, must not make a reel miss its place.
    PassUntilStopped(world.random.Range(0.02f, 0.2f));
    ASSERT_EQ(machine.Shown(), map.visibleState) << spin;
    ASSERT_EQ(machine.spins, spin + 1);
    // Row 2 at -4 means two units per row. An icon with the right id that stands between two rows
    // would fail here.
    const auto last = machine.GetItem({4, 2})->GameObject().transform.Position();
    ASSERT_EQ(last, engine::Vector3(0, -4));
  }
}

TEST_F(SlotMachineReelsTest, StopOneAfterAnother) {
  struct Case {
    bool isReSpin, isAutoSpin;
    std::vector<double> times;
  };
  // With the default of -1 a respin would last 4 s like any other spin, and the third case would
  // show nothing.
  reels.reSpinDuration = 1.5;
  // Autospin shortens 4 s to 4 * 0.8 = 3.2 s. From reel to reel 0.1 s are added in a plain spin,
  // 0.09 s with autospin and 0.05 s in a respin.
  for (const auto& [isReSpin, isAutoSpin, times] :
       {Case{false, false, {4, 4.1, 4.2, 4.3, 4.4}}, Case{false, true, {3.2, 3.29, 3.38, 3.47, 3.56}},
        Case{true, false, {1.5, 1.55, 1.6, 1.65, 1.7}}}) {
    machine.Turn(machine.MakeResult(machine.ChooseMap(ids), isReSpin), isAutoSpin);
    const auto measured = StopTimes();
    for (size_t i = 0; i < times.size(); ++i) EXPECT_NEAR(measured[i], times[i], 0.05) << i;
  }
}

TEST_F(SlotMachineReelsTest, FrozenReelsStand) {
  const auto before = machine.Shown();
  const auto map = machine.ChooseMap(ids);
  const auto parameters = machine.MakeResult(map);
  parameters->SetFrozenReel(1);
  std::swap(reels.visualReels[0], reels.visualReels[1]);  // a reel is told by its number, not by its turn
  machine.Turn(parameters);
  PassUntilStopped(0.1);
  EXPECT_EQ(machine.Shown()[0], map.visibleState[0]);
  EXPECT_EQ(machine.Shown()[1], before[1]);

  // Now none has to move, so the callback runs within Turn: spins goes from 1 to 2 without a step
  // of the world.
  for (int reel = 0; reel < 5; ++reel) parameters->SetFrozenReel(reel);
  machine.Turn(parameters);
  EXPECT_EQ(machine.spins, 2);
}

TEST_F(SlotMachineReelsTest, TurnUntilTheResultIsThere) {
  const auto parameters = machine.CreateSpinRequest();
  machine.Turn(parameters);
  // The wish to stop is kept until the result is there. 10 s are far more than the spin's 4 s, yet
  // the reels still turn; once the data are there, 1 s is enough to land.
  reels.Stop();
  world.Pass(10);
  EXPECT_TRUE(reels.InProgress());
  const auto rules = std::make_shared<app::SlotConfigurationResult>();
  rules->configuration = std::make_shared<app::SlotConfiguration>();
  machine.SetConfiguration(rules);
  machine.Write();
  parameters->MakeRequest({}, nullptr, nullptr);
  ASSERT_TRUE(parameters->DataAreArrived());
  world.Pass(1);
  EXPECT_FALSE(reels.InProgress());
  EXPECT_EQ(machine.Shown(), std::vector(5, std::vector{1, 2, 3}));
}

TEST_F(SlotMachineReelsTest, WithoutAResultTheyLandWhereTheyStood) {
  const auto before = machine.Shown();
  machine.Turn(machine.CreateSpinRequest());
  world.Pass(2);
  reels.StopWithoutResult();
  PassUntilStopped(0.05);
  EXPECT_EQ(machine.Shown(), before);

  // Nor with a result that can't be shown.
  auto map = machine.ChooseMap(ids);
  // 77 is not among ids. The whole of reel 2 goes back to its old icons, not just row 1, while the
  // other reels land on the result and the spin still counts as ended.
  map.visibleState[2][1] = 77;
  machine.Turn(machine.MakeResult(map));
  PassUntilStopped(0.05);
  EXPECT_EQ(world.TakeErrors(), "#77\n");
  EXPECT_EQ(machine.Shown()[2], before[2]);
  EXPECT_EQ(machine.Shown()[3], map.visibleState[3]);
  EXPECT_EQ(machine.spins, 2);
}

TEST_F(SlotMachineReelsTest, ShowTheResultEvenIfTheirMovementFails) {
  // The icons on which they land are unknown, but for those that stay in the window.
  auto items = std::make_shared<std::vector<int>>(40, 77);
  // Turn hands machine.strips to the reels, so replacing them is enough. They too have 40 places,
  // from which ChooseMap draws its offsets.
  const std::vector<std::shared_ptr<app::IReel>> broken(5, std::make_shared<Reel>(items));
  machine.strips = std::make_shared<app::SlotReels>(broken);
  const auto map = machine.ChooseMap(ids);
  machine.Turn(machine.MakeResult(map));
  PassUntilStopped(0.05);
  world.Pass(1);
  world.TakeErrors();
  EXPECT_EQ(machine.Shown(), map.visibleState);
  EXPECT_EQ(machine.GetItem({4, 2})->GameObject().transform.Position(), engine::Vector3(0, -4));

  machine.SetupStrips(ids, 40);
  reels.spinAnimation->SetEnabled(false);  // the reels can't even start
  const auto other = machine.ChooseMap(ids);
  machine.Turn(machine.MakeResult(other));
  PassUntilStopped(0.05);
  world.TakeErrors();
  EXPECT_EQ(machine.Shown(), other.visibleState);
}

// Counts how often the start of suspense is reported.
struct Suspense : AbstractIntrigueEventsListener {
  int count = 0;
  void OnIntrigueStart() override { ++count; }
  DESCRIBE(Suspense, (AbstractIntrigueEventsListener))
};

TEST_F(SlotMachineReelsTest, KeepThePlayerInSuspense) {
  auto result = std::make_shared<app::SlotSpinResult>();
  static_cast<app::SlotMap&>(*result) = machine.ChooseMap(ids);
  result->intrigueReels = {2, 4};
  auto& listener = reels.Owner().Add<Suspense>();
  reels.intrigueEventsListeners = {&listener};
  // MakeResult builds a result from a map alone, so this one, which has intrigueReels, is wrapped
  // here.
  machine.Turn(std::make_shared<SlotMachineSpinParameters>(&machine, result, false, false));
  const double begin = world.Now().game;
  while (world.Now().game < begin + 4.25) world.Step(1. / 60);
  // Without suspense reel 2 would have landed at 4.2 s. At 4.25 s it still turns, and as long as
  // it does the player can't stop the reels.
  EXPECT_TRUE(reels.IsIntrigue(2));
  EXPECT_FALSE(reels.CanStop());
  const double sinceBegin = world.Now().game - begin;
  const auto times = StopTimes();
  // Each listed reel up to the one that lands adds 5 s, less the spin's 4 s once: reel 2 lands at
  // 4.2 + 5 - 4 = 5.2, reel 3 after the same one at 5.3, reel 4 after two at 4.4 + 10 - 4 = 10.4.
  for (const auto& [reel, time] : std::map<size_t, double>{{2, 5.2}, {3, 5.3}, {4, 10.4}})
    EXPECT_NEAR(times[reel] + sinceBegin, time, 0.06) << reel;
  // Two reels are listed, but the start is reported once for the spin.
  EXPECT_EQ(listener.count, 1);
  EXPECT_FALSE(reels.IsIntrigue(4));
}

TEST_F(SlotMachineReelsTest, StandStillAfterTheyWereHiddenInASpin) {
  machine.Turn(machine.MakeResult(machine.ChooseMap(ids)));
  world.Pass(1);
  // Hiding the reels ends the spin at once. If something of it went on, it would move the icons of
  // the new state during the second that follows.
  reels.Owner().SetActive(false);
  reels.Owner().SetActive(true);
  EXPECT_FALSE(reels.InProgress());
  const auto map = machine.ChooseMap(ids);
  reels.SetupState(map);
  world.Pass(1);
  EXPECT_EQ(machine.Shown(), map.visibleState);
  EXPECT_EQ(machine.GetItem({4, 2})->GameObject().transform.Position(), engine::Vector3(0, -4));
}

TEST_F(SlotMachineReelsTest, RefuseWhatDoesNotFit) {
  EXPECT_THROW(reels.GetReel(5), framework::OutOfRangeError);
  EXPECT_THROW(reels.GetReel(-1), framework::OutOfRangeError);
  auto map = machine.ChooseMap(ids);
  // Four offsets for five reels.
  map.offsets.pop_back();
  EXPECT_THROW(reels.SetupState(map), framework::InvalidOperationError);
}

}  // namespace
}  // namespace slot_machine

/*
 * Drives an ActionPump frame by frame with actions that write to a shared log. A Step is a spin
 * that lasts until the test clears isPlaying, while a PlainStep is over as soon as it has played.
 * Frames adds "idle " for an Update that returns true and empties the log, so one string shows
 * what played in just those frames and in which order.
 */
#include <gtest/gtest.h>

#include "ActionPump.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

// Lasts until it is told to end.
struct Step : app::ISpinAction {
  Step(std::string& log, std::string name) : log(log), name(std::move(name)) {}
  void Play() override {
    log += name + " ";
    isPlaying = true;
  }
  bool InProgress() override { return isPlaying; }
  bool IsPended() const override { return false; }

  std::string& log;
  std::string name;
  bool isPlaying = false;
};
struct PlainStep : app::IAction {
  explicit PlainStep(std::string& log) : log(log) {}
  void Play() override { log += "step "; }
  bool InProgress() override { return false; }
  std::string& log;
};

struct ActionPumpTest : testing::Test {
  ActionPump pump;
  std::string log;

  std::shared_ptr<Step> AddSpin(const std::string& name) {
    const auto spin = std::make_shared<Step>(log, name);
    pump.Enqueue(spin);
    return spin;
  }
  // What plays in the next frames.
  std::string Frames(int count) {
    for (int i = 0; i < count; ++i)
      if (pump.Update()) log += "idle ";
    return std::exchange(log, "");
  }
};

TEST_F(ActionPumpTest, SpinsWaitForAllElse) {
  const auto first = AddSpin("spin1"), second = AddSpin("spin2");
  pump.Enqueue(std::make_shared<PlainStep>(log));
  pump.Enqueue(nullptr);
  EXPECT_EQ(Frames(1), "step ") << "one a frame";
  // The second spin stays out for all five frames, since isPlaying of the first is still true.
  EXPECT_EQ(Frames(5), "spin1 ");
  pump.Enqueue(std::make_shared<PlainStep>(log));
  first->isPlaying = false;
  // The step was added after spin2 and still goes first.
  EXPECT_EQ(Frames(5), "step spin2 ");
  second->isPlaying = false;
  EXPECT_EQ(Frames(5), "idle ") << "once";
  EXPECT_FALSE(pump.IsBusy());
}

TEST_F(ActionPumpTest, DropsSpinsThatWait) {
  const auto running = AddSpin("spin1");
  AddSpin("spin2");
  // Starts spin1, so that only spin2 is left waiting when the spins are dropped.
  Frames(1);
  pump.DropPendedSpins();
  EXPECT_TRUE(pump.IsBusy());
  running->isPlaying = false;
  EXPECT_EQ(Frames(3), "idle ");
}

struct Unsure : app::IAction {
  void Play() override {}
  bool InProgress() override { throw std::runtime_error("unsure"); }
};

TEST_F(ActionPumpTest, DropsAnActionThatCantTellWhetherItPlays) {
  // Collects the error, which TakeErrors returns below.
  engine::TestWorld world;
  pump.Enqueue(std::make_shared<Unsure>());
  EXPECT_EQ(Frames(3), "idle ");
  EXPECT_EQ(world.TakeErrors(), "unsure\n");
}

}  // namespace
}  // namespace slot_machine

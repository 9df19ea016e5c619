/*
 * Checks how the display speaks to its features: an operation goes to all of them, while questions
 * before leaving are put one after another. The features here are local objects that hand
 * themselves in when constructed and are withdrawn when destroyed, so the order of their
 * declarations is the order in which they are called. A shared log records who was called and
 * when.
 */
#include <gmock/gmock.h>

#include "IDisplayFeatures.h"
#include "engine/TestWorld.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace lobby {
namespace {

struct DisplayFeaturesTest : testing::Test {
  engine::TestWorld world;
  std::string log;

  struct Feature : IDisplayFeatures {
    Feature(std::string name, std::string& log) : name(std::move(name)), log(log) {}
    void OpenWheelOfFortune() const override { log += name + " opens. "; }
    bool AskBeforeLeaving(const std::string& slotName, const std::function<void()>& leave) const override {
      log += name + " asks in " + slotName + ". ";
      // Kept instead of called, so that the test decides when the player answers.
      answer = leave;
      return true;
    }
    const std::string name;
    std::string& log;
    mutable std::function<void()> answer;
  };
  // Stands between two working features in both tests, so that the second one is reached only if
  // the exception is caught.
  struct BrokenFeature : IDisplayFeatures {
    void OpenWheelOfFortune() const override { throw std::runtime_error("no wheel"); }
    bool AskBeforeLeaving(const std::string&, const std::function<void()>&) const override {
      throw std::runtime_error("no question");
    }
  };
};

TEST_F(DisplayFeaturesTest, OneThatFailsDoesntSilenceTheOthers) {
  const Feature first("first", log);
  const BrokenFeature broken;
  const Feature second("second", log);
  IDisplayFeatures::TellAll(&IDisplayFeatures::OpenWheelOfFortune);
  EXPECT_EQ(log, "first opens. second opens. ");
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("no wheel"));
}

TEST_F(DisplayFeaturesTest, ThePlayerLeavesWhenAllQuestionsAreAnswered) {
  const auto leave = [this] { log += "left"; };
  const Feature first("first", log);
  const BrokenFeature broken;
  const Feature second("second", log);
  IDisplayFeatures::Leave(leave);
  EXPECT_EQ(std::exchange(log, ""), "left") << "a lobby is no slot";

  // With a driver in the scene there is a played slot, and from now on Leave asks.
  world.scenes.Active().Add<slot_machine::SlotMachineDriver>().slotName = "Starter";
  IDisplayFeatures::Leave(leave);
  EXPECT_EQ(log, "first asks in Starter. ");
  first.answer();
  // The first answer goes on past the broken feature, whose exception counts as no question, and
  // stops at the second. Nobody has left yet.
  EXPECT_EQ(log, "first asks in Starter. second asks in Starter. ");
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("no question"));
  second.answer();
  EXPECT_EQ(log, "first asks in Starter. second asks in Starter. left");
}

}  // namespace
}  // namespace lobby

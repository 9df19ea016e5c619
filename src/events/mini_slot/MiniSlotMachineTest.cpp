/*
 * Checks that a machine with three reels of one row stops on the icons of the rewards it is given.
 * DoneMissions replaces the claim with a fixed answer, and MiniSlotMachine hands these commands to
 * the test machine, whose reels come from the template above them.
 */
#include <gtest/gtest.h>

#include "MiniSlotGameCommands.h"
#include "app/player/UserServices.h"
#include "engine/content/TestContent.h"
#include "slot_machine/machine/TestGameMachine.h"

namespace events::mini_slot {

using namespace app;

namespace {

// Three reels of one row, with an icon for each kind of reward.
constexpr auto smallReels = R"({
  "SlotMachineReels": {"visualReels": ["A", "B", "C"], "reels": ["A", "B", "C"], "spinAnimation": "Icons", "spinDuration": 1},
  "children": [
    {"name": "A", "VisualReel": {}, "SlotReelWindow": {"reelNumber": 0, "windowSize": 1, "factory": "Icons", "layout": "Icons"}},
    {"name": "B", "VisualReel": {}, "SlotReelWindow": {"reelNumber": 1, "windowSize": 1, "factory": "Icons", "layout": "Icons"}},
    {"name": "C", "VisualReel": {}, "SlotReelWindow": {"reelNumber": 2, "windowSize": 1, "factory": "Icons", "layout": "Icons"}},
    {"name": "Icons", "SlotReelLayout": {}, "SlotReelItemFactory": {"icons": ["0", "1", "2"]},
     "SlotReelSpinAnimationMiniSlot": {"direction": [0, -10]},
     "children": [{"active": false, "children": [
       {"name": "0", "SimpleSlotIcon": 0}, {"name": "1", "SimpleSlotIcon": 1}, {"name": "2", "SimpleSlotIcon": 2}]}]}]})";

// The missions of the day are done, and the server gives one reward of each kind.
class DoneMissions : public MiniSlotGameCommands {
 public:
  using MiniSlotGameCommands::MiniSlotGameCommands;
  // Answers within the call and without a user. The configuration still comes from the base class.
  void SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError) override {
    // Each pair is an icon and its amount. Icon 1 isn't among the default icons of the strips, so
    // the test also covers a spin that brings one from outside them.
    const std::vector<MiniSlotSpin::Reward> rewards{{2, 1}, {1, 20}, {0, 500}};
    onSuccess(CreateResponse(std::make_shared<const MiniSlotSpin>(3, rewards), nullptr));
  }
};

// The machine in the window of the missions.
class MiniSlotMachine : public slot_machine::TestGameMachine {
 public:
  static MiniSlotMachine& Make(engine::World& world) {
    return TestMachine::Make<MiniSlotMachine>(world, {}, "mini:reels");
  }
  engine::Ref<ISlotGameCommands> GetSlotGameInterface() override {
    // Made on the first call and kept, because the caller gets only a reference. The 3 has to
    // match the reels in the template.
    if (!_commands)
      _commands = std::make_unique<DoneMissions>(
          *ServiceProvider::serverConnection, [] { return ServiceProvider::userServices->UserData(); }, 3);
    return _commands.get();
  }
  bool PlaysForCoins() const override { return false; }
  DESCRIBE(MiniSlotMachine, (TestGameMachine))

 private:
  std::unique_ptr<MiniSlotGameCommands> _commands;
};

TEST(MiniSlotMachineTest, StopsOnTheRewards) {
  backend::Server server;
  TestGame game(server);
  // Mounted before the machine is made, since Make asks for "mini:reels".
  game.world.assets.Mount("mini", std::make_unique<engine::TestContent>(
                                      engine::TestContent::Files{{"templates/reels.json", smallReels}}));
  auto& machine = MiniSlotMachine::Make(game.world);
  game.world.Pass(5);
  ASSERT_TRUE(machine.IsReady());
  machine.Spin(false);
  game.world.Pass(5);
  EXPECT_TRUE(machine.IsReady());
  // The rewards were given as icons 2, 1, 0 for reels 0, 1, 2, hence 2 - reel. Amounts aren't
  // compared.
  for (int reel = 0; reel < 3; ++reel) EXPECT_EQ(machine.GetItem({reel, 0})->ItemId(), 2 - reel);
}

}  // namespace
}  // namespace events::mini_slot

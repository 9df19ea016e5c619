/*
 * Tests the display's interface and the aggregator that loads it. The first two tests drive a
 * SlotMachineUI over a display without a picture: one lowers bets on a test machine, the other
 * pays wins to a test server's user. The last packs two templates into a bundle and follows the
 * aggregator from waiting for a quest to a finished display with its plug-in.
 */
#include <gtest/gtest.h>

#include "SlotMachineUIAggregator.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot/Actions.h"
#include "engine/content/TestContent.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

// A display without a picture.
class TestDisplay : public AbstractMainUI {
 public:
  // Only money is described below, so a template can set it; the tests use it to tell displays
  // apart.
  int64_t money = 0, win = 0;
  Machine machine;
  void Init(Machine given) override { machine = std::move(given); }
  void SetupSlotMachine(Machine) override {}
  void EnableUI(bool) override {}
  int64_t Win() const override { return win; }
  void SetWin(int64_t value) override { win = value; }
  int64_t Money() const override { return money; }
  // Really lowers the machine's bet, as TryDecreaseBet goes on until the bet changes enough or
  // stops falling.
  void AutomaticDecreaseBet() override { machine->DecreaseBet(); }
  void SetFreeSpins(int, const std::string&) override {}
  DESCRIBE(TestDisplay, (AbstractMainUI), money)
};
REGISTER(TestDisplay)

TEST(SlotMachineUITest, LowersTheBetUntilTheCoinsSuffice) {
  engine::TestWorld world;
  auto& machine = TestMachine::Make(world);
  world.Pass(0.5);
  // With 20 lines, the bets of 10, 20 and 50 for a line cost 200, 400 and 1000 coins.
  machine.Configuration()->payLines.resize(20);
  machine.Configuration()->serverAvailableBets = {10, 20, 50};
  auto& display = world.Root().AddChild("display").Add<TestDisplay>();
  SlotMachineUI ui(&display);
  ui.Init(&machine);

  // 900 coins don't pay 1000 but do pay 400, so one step is enough; 300 need two steps, down to
  // 200. With 199 even the lowest bet is too dear, and the bet has to stay where it was, at 50 as
  // well as at 10.
  const struct {
    int64_t money;
    int bet;
    bool canPlay;
    int newBet;
  } cases[] = {{900, 50, true, 20}, {300, 50, true, 10}, {199, 50, false, 50}, {199, 10, false, 10}};
  for (const auto& [money, bet, canPlay, newBet] : cases) {
    display.money = money;
    machine.SetCurrentBetForLine(bet);
    // Each case starts with a bet that the coins don't cover, or there would be nothing to lower.
    EXPECT_FALSE(ui.CanSpin(machine));
    EXPECT_EQ(ui.TryDecreaseBet(machine), canPlay) << money;
    EXPECT_EQ(machine.CurrentBetForLine(), newBet) << money;
  }
}

TEST(SlotMachineUITest, PaysAGrowingWinOnce) {
  backend::Server server;
  app::TestGame game(server);
  auto& display = game.world.Root().AddChild("display").Add<TestDisplay>();
  SlotMachineUI ui(&display);
  const auto& user = app::ServiceProvider::userServices;
  const int64_t money = user->Money();
  user->NoteSpin();
  ui.AddSpinWin(100);
  ui.TransferWinCoinsToTotalAmount();
  ui.AddSpinWin(20);
  // The win shown is 120 now, of which 100 has been paid, so this adds 20.
  ui.TransferWinCoinsToTotalAmount();
  EXPECT_EQ(user->Money(), money + 120);
  // Without the reset of the transferred part, the next transfer would come to 5 - 120 = -115.
  ui.ResetWin();
  ui.AddSpinWin(5);
  ui.TransferWinCoinsToTotalAmount();
  EXPECT_EQ(user->Money(), money + 125);
}

// Notes that the slot has asked it.
class HudPlugin : public app::ExtraSpinActionsParserAbstract {
 public:
  // Returning true lets the test see, through the aggregators' own TryParse, whether this plug-in
  // was reached.
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext& context) override {
    context.AppendAction(std::make_shared<app::EmptyAnimation>(0));
    return true;
  }
  DESCRIBE(HudPlugin, (ExtraSpinActionsParserAbstract))
};
REGISTER(HudPlugin)

struct Quest : app::ISlotXQuest {
  // The values play no part here: the aggregator only asks whether there is a quest.
  int Id() const override { return 1; }
  app::SlotXQuestTypes Type() const override { return app::SlotXQuestTypes::make_n_spins; }
  bool IsFinished() const override { return false; }
  void ApplyQuest(const framework::JsonObject&) override {}
  void ApplyProgress(const framework::JsonObject&) override {}
};

TEST(SlotMachineUIAggregatorTest, BringsTheDisplayThatTheQuestAsksFor) {
  // The process id keeps test runs at the same time out of each other's folder.
  const std::string folder = testing::TempDir() + "HudTest." + std::to_string(getpid());
  std::filesystem::create_directories(folder);
  // Each template's root holds the controller, the parser and the display, which refer to one
  // another as "."; the plug-in is a child. The amount of money marks which template was loaded.
  const auto hud = [](const char* money) {
    return R"({"SlotMachineUIController": {"ui": "."}, "SpinActionsParserAggregator": {"handlers": ["Plugin"]},
               "TestDisplay": {"spinActionsParser": ".", "money": )" +
           std::string(money) + R"(}, "children": [{"name": "Plugin", "HudPlugin": {}}]})";
  };
  engine::PackBundle(
      engine::TestContent({{"templates/plain.json", hud("1")}, {"templates/quest.json", hud("2")}}),
      folder + "/hud.bundle");
  backend::Server server({.bundles = folder});

  // Each turn has a new game and so a new world, in which no quest is known yet.
  for (const bool hasQuest : {false, true}) {
    SCOPED_TRACE(hasQuest);
    app::TestGame game(server);
    auto& scene = game.world.Root();
    // The names are set while the component is being added, because Load throws if it starts with
    // empty ones.
    auto& aggregator = scene.AddChild("ui").Add<SlotMachineUIAggregator>([](SlotMachineUIAggregator& added) {
      added.velmoraSlotsUIBundleRef = added.cobbletonSlotsUIBundleRef = added.duskwaterUIBundleRef =
          "hud:plain";
      added.journeyUIBundleRef = "hud:quest";
    });
    // The aggregator has to be known by OnCreate, which connects to Created only if there is one.
    auto& plugin = scene.AddChild("plugin").Add<UIAggregatorSpinParser>(
        [&](UIAggregatorSpinParser& added) { added.uIAggregator = &aggregator; });
    game.world.Pass(2);
    EXPECT_EQ(SlotMachineUIAggregator::QueryUiType(), SlotMachineUIAggregator::UIType::Undefined);
    EXPECT_THROW(aggregator.GetUI(), framework::InvalidOperationError) << "it waits for the quest";
    app::SpinAnimationInARow actions;
    // No display has been made, so the plug-in has no handlers and declines.
    EXPECT_FALSE(plugin.TryParse({}, actions));

    // Null counts as an answer too, and lets Load go on.
    aggregator.SetQuest(hasQuest ? std::make_shared<Quest>() : nullptr);
    game.world.Pass(2);
    EXPECT_EQ(SlotMachineUIAggregator::QueryUiType(),
              hasQuest ? SlotMachineUIAggregator::UIType::VelmoraSlotsJourney
                       : SlotMachineUIAggregator::UIType::VelmoraSlots);
    // The template is loaded by now, but GetUI hasn't been called.
    EXPECT_THROW(aggregator.TryStartSpin(false), framework::InvalidOperationError) << "nobody made it";
    aggregator.GetUI();
    // 2 comes from the quest's template and 1 from the plain one.
    EXPECT_EQ(aggregator.Instance()->ui->Money(), hasQuest ? 2 : 1);
    // GetUI raised Created, and through it the plug-in got the display's parser, which reaches
    // HudPlugin.
    EXPECT_TRUE(plugin.TryParse({}, actions));
  }
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace slot_machine

/*
 * Tests what level-up notifications do to a running machine. The parser turns them into an action,
 * the machine plays it, and a fake rewards UI writes the effects into a log. The listener for
 * raised levels writes into the same log, so the order of its words is the order of the effects.
 */
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/rewards/LevelUpNotificationParser.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/slot/Actions.h"
#include "slot_machine/machine/TestGameMachine.h"

namespace slot_machine {
namespace {

struct Ui : app::IRewardsUI {
  std::shared_ptr<app::IAction> ShowNewSlots(const std::vector<std::string>& slots,
                                             std::shared_ptr<const app::LevelUpData> data, bool) override {
    // Captures slots and data by value: the action runs after this call has returned, when the
    // reference to slots may be dead.
    return std::make_shared<app::AnonymousAction>([=, this] {
      for (const std::string& slot : slots) log += slot + " ";
      if (data->journeyData) log += data->journeyData->name;
    });
  }
  std::shared_ptr<app::IAction> ShowLevelUpHints(const app::LevelUpToProcess& item) override {
    return std::make_shared<app::AnonymousAction>(
        [this, level = item.levelUpData->level] { log += "level" + std::to_string(level) + " "; });
  }
  void UnlockInLobby(const std::string& slot) override { log += "unlock(" + slot + ") "; }

  std::string log;
};

struct LevelUpTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  engine::TestWorld& world = game.world;
  TestGameMachine& machine = TestGameMachine::Make(world);
  app::LevelUpNotificationParser& parser = world.Root().AddChild("hud").Add<app::LevelUpNotificationParser>();
  std::shared_ptr<Ui> ui = std::make_shared<Ui>();

  engine::Connection levelUp;

  LevelUpTest() {
    app::IRewardsUI::SetCurrent(ui);
    levelUp = app::ServiceProvider::globalEvents->OnLevelUp.Connect(
        [this](const auto&, const auto&, bool showHint) {
          ui->log += showHint ? "raised+hint " : "raised ";
        });
    world.Pass(1);
  }
  // Goes the whole way from notifications to played actions. Two seconds let the queue run; then
  // the log is handed over and left empty for the next call.
  std::string Show(const app::INotificationsContainer& notifications) {
    machine.Enqueue(parser.TryParse(notifications, &machine));
    world.Pass(2);
    return std::exchange(ui->log, "");
  }
};

TEST_F(LevelUpTest, RaisesTheBets) {
  EXPECT_EQ(machine.Configuration()->AvailableBets(), (std::vector{1, 2, 5}));
  server.Switch("set exp 95");
  server.Switch("next Starter lose");
  // The loop below steps the world until the spin has its parameters, because Show is given what
  // the pointer points to.
  machine.Spin(false);
  while (!machine.LastSpinParameters()) world.Step(0.1);
  world.Pass(8);
  EXPECT_EQ(Show(*machine.LastSpinParameters()), "raised+hint level2 ");
  EXPECT_EQ(machine.Configuration()->AvailableBets(), (std::vector{1, 2, 5, 10}));
}

// Stands in for the parameters of a spin, so a test can write its notifications as text. The text
// has to be a JSON array.
struct News : app::INotificationsContainer {
  explicit News(std::string_view text) : array(framework::Json::Parse(text)->AsArray()) {}
  framework::JsonArray Notifications() const override { return array; }
  framework::JsonArray array;
};

TEST_F(LevelUpTest, OpensSlotsAndJourneys) {
  app::ServiceProvider::userServices->UpdateUserSlots(
      app::AvailableSlotsData(framework::JsonObject(R"({"slots":[{"name":"Starter"},{"name":"b"}]})")));
  // All three names are unlocked in the lobby, but only Starter is announced as a new slot. The
  // entry of type "other" leaves no trace. The fourth level begins after the third has been shown,
  // and "sea" comes through ShowNewSlots with an empty list of slots.
  EXPECT_EQ(Show(News(R"([{"type":"levelUp","level":3,"newAvailableSlots":["b","Starter","unknown"]},
                          {"type":"other"},
                          {"type":"levelUp","level":4,"eventQuest":{"name":"sea"}}])")),
            "unlock(b) unlock(Starter) unlock(unknown) raised level3 Starter raised level4 sea");
  EXPECT_TRUE(app::ServiceProvider::userServices->Slots()->GetSlotInfo("b")->isAvailable);
  EXPECT_EQ(machine.Configuration()->AvailableBets().size(), 3) << "they stay when nothing is said of them";
}

}  // namespace
}  // namespace slot_machine

/*
 * Checks how a bonus game is queued, shown and paid, how a choice starts one, and how the reply to
 * a pick is read. Small classes for the wheel, the button and the celebrations write a word into
 * the shared log when they act, and the tests compare the whole text, so it proves the order as
 * well as the calls. The fixture empties the log for each test, while world.Pass lets time go by
 * for queues, waits and flights.
 */
#include "BonusGameChooser.h"
#include "BonusGameSpinExtraParser.h"
#include "ChooserUtils.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot/Actions.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/picture/SpriteRenderer.h"
#include "slot_machine/display/ISpinButton.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

std::string log;

// Logs when the action is played, not when it is made, so the log shows the order of the queue.
struct Note : app::AnonymousAction {
  explicit Note(const std::string& text) : AnonymousAction([text] { log += text + " "; }) {}
};

class Button : public engine::Component, public ISpinButton {
 public:
  void CallStop() override { log += "stop "; }
  DESCRIBE(Button, (Component))
};

class Emotions : public AbstractSlotEmotionsController {
 public:
  Action ShowBonusGameEmotion() override { return std::make_shared<Note>("bonus!"); }
  Action ShowWinEmotion(std::shared_ptr<IBonusGameDataProvider> data, Parameters) override {
    return std::make_shared<Note>("win" + std::to_string(data->Reward()));
  }
  using AbstractSlotEmotionsController::ShowWinEmotion;
  DESCRIBE(Emotions, (AbstractSlotEmotionsController))
};

// Plays by itself what the server has decided.
class Wheel : public BonusGame {
 public:
  using BonusGame::FinishGame;
  using BonusGame::StartRewardAnimation;
  DESCRIBE(Wheel, (BonusGame))

 protected:
  struct Data : IBonusGameDataProvider {
    int64_t Reward() const override { return reward; }
    int64_t Bet() const override { return 1; }
    std::shared_ptr<app::ISlotMachineSpinParameters> Parameters() const override { return nullptr; }
    int64_t reward = 0;
  };
  std::string ExtraFieldName() const override { return "wheel"; }
  DataProvider Parse(const framework::JsonObject& data, const app::SpinInfo&) override {
    auto parsed = std::make_shared<Data>();
    parsed->reward = data.GetInt64("reward");
    return parsed;
  }
  void Setup(DataProvider data) override { _reward = data->Reward(); }
  void StartGame() override {
    log += "wheel ";
    // Ends as soon as it has begun; the room still stays for waitAfterEnd, which is 2 seconds.
    FinishGame(_reward);
  }

 private:
  int64_t _reward = 0;
};

class WheelChooser : public BonusGameChooser {
 public:
  DESCRIBE(WheelChooser, (BonusGameChooser))

 protected:
  std::string LastBetField() const override { return "wheel.lastBet"; }
};

struct Spin : app::IExtraContainer {
  explicit Spin(std::string_view text) { extra = framework::JsonObject(text); }
};

// The members depend on the order in which they stand: the game needs the server, and the machine,
// wheel and emotions need the world.
struct BonusGameTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  engine::TestWorld& world = game.world;
  TestMachine& machine = TestMachine::Make(world);
  Wheel& wheel = world.Root().AddChild("wheel").Add<Wheel>();
  Emotions& emotions = world.Root().AddChild("emotions").Add<Emotions>();

  BonusGameTest() {
    log.clear();
    world.Pass(0.5);
    app::ServiceProvider::userServices->NoteSpin();
  }
  template <class Plugin>
  Plugin& Add() {
    auto& plugin = world.Root().AddChild("plugin").Add<Plugin>();
    plugin.bonusGame = &wheel;
    plugin.emotionsController = &emotions;
    return plugin;
  }
};

TEST_F(BonusGameTest, OfASpinPaysBetweenItsCelebrations) {
  engine::SceneObject& button = world.Root().AddChild("spin");
  button.tag = "SpinButtonController";
  button.Add<Button>();
  auto& parser = Add<BonusGameSpinExtraParser>();
  const int64_t money = app::User::Money();

  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  // There is no "wheel" field, so TryParse returns false and appends nothing.
  EXPECT_FALSE(parser.TryParse({&machine, std::make_shared<Spin>(R"({"other":{}})"), nullptr}, *actions));
  EXPECT_TRUE(
      parser.TryParse({&machine, std::make_shared<Spin>(R"({"wheel":{"reward":70}})"), nullptr}, *actions));
  // CreateInstance has hidden the room during TryParse; Begin shows it later.
  EXPECT_FALSE(wheel.Owner().IsActive());
  machine.Enqueue(actions);
  world.Pass(1.5);
  // The wheel has started within these 1.5 seconds, but its payment comes 2 seconds after
  // FinishGame.
  EXPECT_EQ(log, "stop bonus! wheel ");
  EXPECT_EQ(app::User::Money(), money);
  // 3.5 seconds in all, which covers a start before 1.5 and the wait of 2.
  world.Pass(2);
  EXPECT_EQ(log, "stop bonus! wheel win70 ");
  EXPECT_EQ(app::User::Money(), money + 70);
  EXPECT_FALSE(machine.IsBusy());
}

// The slot may be opened anew while the answer to the last pick is under way.
TEST_F(BonusGameTest, ThatEndsBeforeItsTurnPaysAndIsNotShown) {
  auto& parser = Add<BonusGameSpinExtraParser>();
  const int64_t money = app::User::Money();
  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  parser.TryParse({&machine, std::make_shared<Spin>(R"({"wheel":{"reward":70}})"), nullptr}, *actions);
  // The room is hidden still, so this pays the 70 at once and marks the queued action as over.
  wheel.FinishGame(70);
  machine.Enqueue(actions);
  world.Pass(5);
  // No "wheel", because Play skips a game that is over, and no "stop", because this test adds no
  // button. The room was set up, so "bonus!" stays.
  EXPECT_EQ(log, "bonus! win70 ");
  EXPECT_FALSE(wheel.Owner().IsActive());
  EXPECT_FALSE(machine.IsBusy());
  EXPECT_EQ(app::User::Money(), money + 70);
}

TEST_F(BonusGameTest, LetsRewardsAppearOnTheirWay) {
  auto& coin = world.scenes.Active().AddChild("coin");
  coin.SetActive(false);
  coin.Add<engine::SpriteRenderer>();
  coin.transform.SetPosition({0, 0, 7});
  const auto pool = std::make_shared<framework::Pool>(&coin, "coins");

  engine::SceneObject* flying = nullptr;
  bool hasLanded = false;
  // The duration is left at 1, so the object waits until 0.5 and lands at 1.5 seconds.
  const auto flight = wheel.StartRewardAnimation(
      pool, {.from = {1, 2, 3}, .to = {5, 2, 4}, .waitBeforeStart = 0.5},
      [&](engine::SceneObject& object) { flying = &object; }, [&] { hasLanded = true; });
  const auto place = [&] { return flying->transform.WorldPosition(); };
  world.Pass(0.4);
  // At 0.4 it still waits: x and y come from the start, z is the coin's own 7.
  EXPECT_EQ(place(), engine::Vector3(1, 2, 7));
  // At 1.0 the flight is half over, so the coin has moved and is partly visible.
  world.Pass(0.6);
  EXPECT_GT(place().x, 1);
  EXPECT_GT(flying->Get<engine::SpriteRenderer>()->color.a, 0);
  EXPECT_LT(flying->Get<engine::SpriteRenderer>()->color.a, 1);
  world.Pass(1);
  EXPECT_EQ(place(), engine::Vector3(5, 2, 4));
  EXPECT_TRUE(hasLanded);
  EXPECT_FALSE(flight.IsRunning());
  // The pool hands out the same object again, so it was given back after landing.
  EXPECT_EQ(&pool->Allocate(), flying);
}

TEST_F(BonusGameTest, OfAChoiceStartsOnce) {
  auto& chooser = Add<WheelChooser>();
  const auto choose = [&](const std::shared_ptr<const app::IExtraContainer>& choices) {
    app::SpinAnimationInARow actions;
    chooser.Choose({&machine, choices, nullptr}, actions, nullptr);
    return !actions.IsEmpty();
  };
  const auto choices = std::make_shared<Spin>(R"({"bonusGame":[[1,2],[3]]})");
  EXPECT_FALSE(choose(std::make_shared<Spin>(R"({"other":1})")));
  EXPECT_TRUE(choose(choices));
  // The same container a second time starts nothing, although its field is still there.
  EXPECT_FALSE(choose(choices));
  EXPECT_TRUE(choices->extra.Contains("bonusGame")) << "others may read the reply, too";
  // The entry 1 is no list, so CheckBonusGameData throws; something is queued nevertheless and the
  // error is reported.
  EXPECT_TRUE(choose(std::make_shared<Spin>(R"({"bonusGame":[1]})"))) << "the server waits all the same";
  EXPECT_NE(world.TakeErrors().find("Bad data."), std::string::npos);
}

struct Reader : app::INotificationsActionsParser {
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine>) override {
    return std::make_shared<Note>(notifications.Notifications().GetObject(0).GetString("type"));
  }
};
class SlotReader : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer&,
                                         engine::Ref<app::ISlotMachine>) override {
    return std::make_shared<Note>("plug-in");
  }
  DESCRIBE(SlotReader, (NotificationsActionsAbstractParser))
};
struct Handler : app::ISlotSpinHandler {
  void ProcessSpin(const app::INotificationsContainer& reply, app::ISlotMachine&) override {
    log += std::to_string(reply.Notifications().Count()) + " ";
  }
};

TEST_F(BonusGameTest, APickBringsNewsLikeASpin) {
  app::ServiceProvider::slotSpinNotifications->RegisterParser(std::make_shared<Reader>());
  app::ServiceProvider::slotSpinHandler->RegisterHandler(std::make_shared<Handler>());
  machine.notificationsParsers = {&world.Root().AddChild("reader").Add<SlotReader>()};
  ChooserUtils::ProcessQuest(&machine, framework::JsonObject(R"({"notifications":[{"type":"news"}]})"),
                             machine.CreateSpinRequest());
  world.Pass(1);
  // The handler counts one notification before any is parsed, then the slot's own parser comes
  // ahead of the registered one.
  EXPECT_EQ(log, "1 plug-in news ");
}

}  // namespace
}  // namespace slot_machine

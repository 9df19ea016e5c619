/*
 * Plays a bonus game with three bottles on a test machine and checks that the player gets the
 * server's reward whether or not the steps can be shown. Each row puts its JSON into a spin that
 * is otherwise lost, shoots until the machine is ready again, and compares the money on both
 * sides, the win on the panel and the reported errors. A shot goes from the bottle through Shoot
 * to Pick, and ShowStep then displays what was found. The rows share one machine and one panel, so
 * what one leaves behind is there for the next.
 */
#include "BonusGameSpinExtraParser.h"
#include "PlayedBonusGame.h"
#include "app/player/User.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "slot_machine/bonus_room/ItemsToShootController.h"
#include "slot_machine/machine/TestGameMachine.h"

namespace slot_machine {
namespace {

using engine::TextMesh;

class Bottle : public BonusItemToShoot {
 public:
  // Takes some time, so that ShowStep is really suspended while further shots come in.
  engine::Task<> ProcessAnimation() override { co_await engine::Seconds(0.3); }
  DESCRIBE(Bottle, (BonusItemToShoot))
};

struct Shots {
  std::vector<int> steps;  // points
  int64_t reward = 0;
  DESCRIBE(Shots, (), steps, reward)
};

// The player shoots at three bottles.
class Gallery : public PlayedBonusGame<Shots>, public IBonusGameShoot {
 public:
  void Shoot(int bottle) override { Pick(bottle); }

  engine::Ref<ItemsToShootController> bottles;
  engine::Ref<BonusGamePointsController> points;
  engine::Ref<FlyingFXController> flyingFX;
  DESCRIBE(Gallery, (PlayedBonusGame), bottles, points, flyingFX)

 protected:
  std::string ExtraFieldName() const override { return "gallery.bonusGame"; }
  // Makes this game the receiver of the bottles' shots, and sets the panel back to zero with the
  // new bet as the worth of a point.
  void Prepare(const Data& data) override {
    bottles->UpdateGame(this);
    points->Setup(data.bet);
  }
  // There is one step to a bottle at most: of five steps with one point each, three are shown,
  // which makes 30 on the panel while the server pays 50.
  size_t MaxSteps() const override { return size_t(bottles->Count()); }
  engine::Task<> ShowStep(int found, int bottle) override {
    // Thrown before anything moves, so a bad step leaves the panel as it was. With 5, -1 and 10
    // the panel still ends at 15 points, or 150 coins.
    if (found < 0) throw std::runtime_error("Nobody can find less than nothing");
    co_await bottles->ShootBottle(bottle);
    co_await flyingFX->StartRewardAnimationFX(found, bottles->GetPosition(bottle), points->GetPointsPos());
    // The points count only once the flight has landed on the panel.
    points->AddPoints(found);
  }
};

struct PlayedBonusGameTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  engine::TestWorld& world = game.world;
  engine::SceneObject& room = world.Root().AddChild("room");
  TextMesh& win = room.AddChild("win").Add<TextMesh>();
  // Declared before the machine, whose set-up function takes its address; members are initialised
  // in this order.
  Gallery& gallery = room.Add<Gallery>();
  TestGameMachine& machine = TestGameMachine::Make(world, [this](TestGameMachine& machine) {
    auto& parser = world.Root().AddChild("parser").Add<BonusGameSpinExtraParser>();
    parser.bonusGame = &gallery;
    machine.finalizationStageActions = {&parser};
    gallery.stateSwitcher = machine.stateSwitcher;
  });

  PlayedBonusGameTest() {
    gallery.bottles = &room.AddChild("bottles").Add<ItemsToShootController>();
    for (int i = 0; i < 3; ++i) gallery.bottles->Owner().AddChild("bottle").Add<Bottle>();
    gallery.points = &room.AddChild("panel").Add<BonusGamePointsController>();
    gallery.points->win = &win;
    gallery.flyingFX = &room.AddChild("flights").Add<FlyingFXController>();
    auto& model = world.Root().AddChild("found");
    // The model stays hidden; only its copies fly.
    model.SetActive(false);
    gallery.flyingFX->flyingFXRewardInstance = &model.Add<BonusGameFlyingPoints>();
  }
  void Spin(const std::string& bonusGame) {
    while (!machine.IsReady()) world.Step(0.1);
    // The answer has to be prepared before the spin that fetches it, and after the previous round
    // is over.
    server.Switch(R"(next Starter lose {"extra":{"gallery.bonusGame":)" + bonusGame + "}}");
    machine.Spin(false);
    while (!machine.LastSpinParameters() || !machine.LastSpinParameters()->DataAreArrived()) world.Step(0.1);
  }
  // The player shoots at one bottle after another, and sometimes twice at the same.
  void PlayToTheEnd() {
    // A limit in game time, so that a game that hangs fails the test instead of stopping it for
    // good.
    const double end = world.Now().game + 60;
    for (int shot = 0; !machine.IsReady() && world.Now().game < end; world.Pass(0.5))
      if (machine.GameState() == app::StateSwitcherState::BonusGame)
        gallery.bottles->Owner().Child(size_t(shot++ / 2 % 3)).Get<Bottle>()->ShootItem();
  }
  int64_t ServersMoney() {
    // Stands for "no answer yet"; the loop below keeps this variable alive until the callback has
    // written to it.
    int64_t money = -1;
    app::ServiceProvider::serverConnection->CallWithSession(
        "user.profile", {}, [&](const framework::JsonObject& user) { money = user.GetInt64("money"); },
        nullptr);
    while (money < 0) world.Step(0.1);
    return money;
  }
};

TEST_F(PlayedBonusGameTest, PaysTheServersRewardHoweverItGoes) {
  const struct {
    const char* name;
    const char* game;
    int64_t reward;
    const char* shownWin;  // 10 coins a point
    bool fails = false;
  } cases[] = {{"to its end", R"({"steps":[5,0,10],"reward":150})", 150, "150"},
               {"one thing is enough", R"({"steps":[5],"reward":50})", 50, "50"},
               {"without steps", R"({"steps":[],"reward":70})", 70, "0"},
               {"without anything", "{}", 0, "0"},
               {"with more steps than bottles", R"({"steps":[1,1,1,1,1],"reward":50})", 50, "30"},
               {"with a step that can't be shown", R"({"steps":[5,-1,10],"reward":140})", 140, "150", true},
               {"with data that make no sense", R"({"steps":"many","reward":90})", 90, "150", true}};
  for (const auto& [name, game, reward, shownWin, fails] : cases) {
    SCOPED_TRACE(name);
    const int64_t money = ServersMoney();
    Spin(game);
    PlayToTheEnd();
    EXPECT_TRUE(machine.IsReady());
    EXPECT_EQ(machine.GameState(), app::StateSwitcherState::Slot);
    EXPECT_FALSE(gallery.IsBlocking());
    // The win on the panel takes half a second to count up.
    world.Pass(1);
    // The spin costs 10 and wins nothing itself, so the rest of the difference is the bonus
    // reward.
    EXPECT_EQ(app::User::Money(), money - 10 + reward);
    EXPECT_EQ(ServersMoney(), money - 10 + reward);
    EXPECT_EQ(win.Text(), shownWin);
    EXPECT_EQ(world.TakeErrors() != "", fails);
  }
}

}  // namespace
}  // namespace slot_machine

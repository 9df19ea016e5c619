#include "StarterBonusGame.h"
#include "app/player/User.h"
#include "slot_machine/machine/TestGameMachine.h"

namespace themes::starter {
namespace {

// A run of the game with the slot open.
struct Visit {
  explicit Visit(backend::Server& server) : game(server) {
    bonus =
        world.assets.Find<engine::SceneObject>("starter/bonus")->Clone(world.Root()).Get<StarterBonusGame>();
    auto& chooser = world.Root().AddChild("chooser").Add<StarterBonusGameChooser>();
    chooser.bonusGame = bonus;
    machine.spinStageActions = {&chooser};
    world.Pass(2);
  }
  void Pick(int chest) {
    bonus->Pick(chest);
    bonus->Pick(chest);  // nobody waits for the answer
    world.Pass(1);
  }
  bool IsPlaying() const { return bonus->Owner().IsActive(); }

  app::TestGame game;
  engine::TestWorld& world = game.world;
  slot_machine::TestGameMachine& machine =
      world.Root().AddChild("machine").Add<slot_machine::TestGameMachine>();
  engine::Ref<StarterBonusGame> bonus;
};

struct StarterBonusGameTest : testing::Test {
  backend::Server server;

  // Spins until the reels start the game. From then on it alone changes the coins.
  void Begin(Visit& visit) {
    server.Switch("next Starter choice");
    visit.machine.Spin(false);
    visit.world.Pass(3);
    ASSERT_TRUE(visit.IsPlaying());
    ReadMoney(visit);
  }
  static int64_t ReadMoney(Visit& visit) {
    app::ServiceProvider::userServices->RequestUserData();
    visit.world.Pass(1);
    return app::User::Money();
  }
  // The server has paid the same as the game.
  static void ExpectPaid(Visit& visit, int64_t moneyBefore) {
    visit.world.Pass(3);
    EXPECT_FALSE(visit.IsPlaying());
    EXPECT_FALSE(visit.machine.IsBusy());
    const int64_t shown = app::User::Money();
    EXPECT_GT(shown, moneyBefore);
    EXPECT_EQ(shown, ReadMoney(visit));
  }
};

TEST_F(StarterBonusGameTest, PaysWhatWasPickedAlsoAfterARestart) {
  auto first = std::make_unique<Visit>(server);
  Begin(*first);
  const int64_t money = app::User::Money();
  first->Pick(0);
  first.reset();

  Visit second(server);
  ASSERT_TRUE(second.IsPlaying());
  second.Pick(1);
  EXPECT_EQ(app::User::Money(), money);
  second.Pick(2);
  ExpectPaid(second, money);
}

TEST_F(StarterBonusGameTest, PaysOnceWhenAProfileComesMeanwhile) {
  Visit visit(server);
  Begin(visit);
  const int64_t money = app::User::Money();
  for (int pick = 0; pick < 3; ++pick) visit.Pick(pick);
  app::ServiceProvider::userServices->RequestUserData();
  ExpectPaid(visit, money);
}

TEST_F(StarterBonusGameTest, GoesOnFromWhereTheServerIsWhenAnAnswerIsLost) {
  Visit visit(server);
  for (const int lost : {0, 2}) {
    Begin(visit);
    const int64_t money = app::User::Money();
    for (int pick = 0; pick < 3; ++pick) {
      ASSERT_TRUE(visit.IsPlaying());
      if (pick == lost) server.Switch("lose slot.choose");
      visit.Pick(pick);
      server.Switch("ok");
      visit.world.Pass(pick == lost ? 30 : 0);
    }
    ExpectPaid(visit, money);
  }
}

}  // namespace
}  // namespace themes::starter

#include <gtest/gtest.h>

#include "StarterVisit.h"

namespace themes::starter {
namespace {

struct StarterBonusGameTest : testing::Test {
  backend::Server server;

  // Spins until the reels start the game. Nobody picks a chest but the test.
  void Begin(StarterVisit& visit) {
    visit.play = [] {};
    ASSERT_TRUE(visit.WaitUntilReady());
    server.Switch("next Starter choice");
    visit.display->Spin();
    WaitForGame(visit);
  }
  static void WaitForGame(StarterVisit& visit) {
    for (int i = 0; !IsPlaying(visit) && i < 200; ++i) visit.Step();
    ASSERT_TRUE(IsPlaying(visit));
  }
  static bool IsPlaying(StarterVisit& visit) { return visit.BonusGame().Owner().IsActive(); }
  static void Pick(StarterVisit& visit, int chest) {
    visit.BonusGame().Pick(chest);
    visit.BonusGame().Pick(chest);  // a second tap before the server has answered
    visit.game.world.Pass(1);
  }
  // The server has paid the same as the game.
  static void ExpectPaid(StarterVisit& visit, int64_t moneyBefore) {
    ASSERT_TRUE(visit.WaitUntilReady());
    EXPECT_FALSE(IsPlaying(visit));
    EXPECT_GT(visit.display->Money(), moneyBefore);
    visit.ExpectBalance();
  }
};

TEST_F(StarterBonusGameTest, PaysWhatWasPickedAlsoAfterARestart) {
  auto first = std::make_unique<StarterVisit>(server);
  Begin(*first);
  const int64_t money = first->display->Money();
  Pick(*first, 0);
  first.reset();

  StarterVisit second(server);
  second.play = [] {};
  WaitForGame(second);
  Pick(second, 1);
  EXPECT_EQ(second.display->Money(), money);
  Pick(second, 2);
  ExpectPaid(second, money);
}

TEST_F(StarterBonusGameTest, PaysOnceWhenAProfileComesMeanwhile) {
  StarterVisit visit(server);
  Begin(visit);
  const int64_t money = visit.display->Money();
  for (int pick = 0; pick < 3; ++pick) Pick(visit, pick);
  app::ServiceProvider::userServices->RequestUserData();
  ExpectPaid(visit, money);
}

TEST_F(StarterBonusGameTest, GoesOnFromWhereTheServerIsWhenAnAnswerIsLost) {
  StarterVisit visit(server);
  for (const int lost : {0, 2}) {
    Begin(visit);
    const int64_t money = visit.display->Money();
    for (int pick = 0; pick < 3; ++pick) {
      WaitForGame(visit);  // it is opened anew after an error
      if (pick == lost) server.Switch("lose slot.choose");
      Pick(visit, pick);
      server.Switch("ok");
      visit.game.world.Pass(pick == lost ? 10 : 0);
    }
    ExpectPaid(visit, money);
  }
}

}  // namespace
}  // namespace themes::starter

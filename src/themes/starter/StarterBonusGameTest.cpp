/*
 * Picks chests through the real game and a backend, and checks that the coins are paid once,
 * whatever happens between the picks. Begin brings a visit to an open game, Pick makes one choice,
 * and ExpectPaid waits for the end and compares the balances. The server belongs to the fixture,
 * so a game outlives the visit that began it.
 */
#include <gtest/gtest.h>

#include "StarterVisit.h"

namespace themes::starter {
namespace {

struct StarterBonusGameTest : testing::Test {
  backend::Server server;

  // Spins until the reels start the game. Nobody picks a chest but the test.
  void Begin(StarterVisit& visit) {
    // Replaces the player of StarterVisit, who would pick the second chest by himself.
    visit.play = [] {};
    ASSERT_TRUE(visit.WaitUntilReady());
    server.Switch("next Starter choice");
    visit.display->Spin();
    WaitForGame(visit);
  }
  static void WaitForGame(StarterVisit& visit) {
    // The limit makes a game that never opens fail instead of hanging.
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

// The slot is opened again after the first pick, and the whole visit ends after the second. The
// new visit must find the game open and the money unchanged, so that the third pick alone brings
// the payment.
TEST_F(StarterBonusGameTest, PaysWhatWasPickedThoughThePlayerLeftInBetween) {
  auto first = std::make_unique<StarterVisit>(server);
  Begin(*first);
  const int64_t money = first->display->Money();
  Pick(*first, 0);
  first->Open();
  WaitForGame(*first);
  Pick(*first, 1);
  first.reset();

  StarterVisit second(server);
  second.play = [] {};
  WaitForGame(second);
  EXPECT_EQ(second.display->Money(), money);
  Pick(second, 2);
  ExpectPaid(second, money);
}

// The profile is asked for right after the last pick, when the payment may not have been shown
// yet.
TEST_F(StarterBonusGameTest, PaysOnceWhenAProfileComesMeanwhile) {
  StarterVisit visit(server);
  Begin(visit);
  const int64_t money = visit.display->Money();
  for (int pick = 0; pick < 3; ++pick) Pick(visit, pick);
  app::ServiceProvider::userServices->RequestUserData();
  ExpectPaid(visit, money);
}

// Whether the pick has counted or not, the player picks on from there.
TEST_F(StarterBonusGameTest, GivesThePickBackWhenItsAnswerIsWrong) {
  StarterVisit visit(server);
  for (const std::string trouble : {"fail slot.choose 500", "drop slot.choose", "lose slot.choose",
                                    "break slot.choose", "delay slot.choose 200"})
    for (const int troubledPick : {0, 2}) {
      SCOPED_TRACE(trouble + " at " + std::to_string(troubledPick));
      Begin(visit);
      const int64_t money = visit.display->Money();
      // A troubled pick may have to be made again, so there are more tries than picks; the fourth
      // takes chest 0 again.
      for (int pick = 0; !visit.IsReady() && pick < 10; ++pick) {
        if (pick == troubledPick) server.Switch(trouble);
        Pick(visit, pick % 3);
        server.Switch("ok");
        // Leaves time for the troubled request to be given up before the next pick.
        visit.game.world.Pass(pick == troubledPick ? 60 : 3);
        while (!visit.IsReady() && !IsPlaying(visit)) visit.Step();
      }
      ExpectPaid(visit, money);
      // Takes away what the trouble has logged, so that the next round starts without it.
      visit.game.world.TakeErrors();
    }
}

}  // namespace
}  // namespace themes::starter

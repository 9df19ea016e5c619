/*
 * Plays the slot against a test server and checks its coins, the bonus field, the jackpots, and
 * how the game goes on after a failed answer or a field it can't show. Each test picks the
 * server's behaviour by name and then looks at the scene or at the balance. Where the bonus game
 * itself matters, visit->play holds a callback that watches it while the spin is played.
 */
#include <gtest/gtest.h>

#include "LuckyChilliBonusGame.h"
#include "LuckyChilliBonusIcon.h"
#include "themes/SlotVisit.h"

namespace themes::luckychilli {
namespace {

struct LuckyChilliSlotTest : SlotTest {
  LuckyChilliSlotTest() : SlotTest("LuckyChilli", 4) {}
  // What the coins of the reels bear, by cell.
  std::map<std::pair<int, int>, std::string> ShownCoins() {
    std::map<std::pair<int, int>, std::string> coins;
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row)
        if (const auto coin = visit->machine->GetItem({reel, row})->GameObject().Get<LuckyChilliBonusIcon>();
            coin && coin->coinsLabel->Owner().IsActive())
          coins[{reel, row}] = coin->coinsLabel->Text();
    return coins;
  }
};

TEST_F(LuckyChilliSlotTest, CoinsStayUntilNoneHasLandedThreeTimes) {
  auto& game = Find<LuckyChilliBonusGame>();
  // fewest starts at all 15 cells and coins at 0, so the first sample replaces both. If the bonus
  // game never opens, coins stays 0 and the first expectation fails.
  size_t coins = 0, fewest = 15;
  visit->play = [&] {
    if (!game.Owner().IsActive()) return;
    size_t now = 0;
    for (const auto& cell : game.view->cells) {
      const int id = cell->Visual()->GetItem(0, 0)->ItemId();
      // Only idle ids count, which are the ones ShowAtRest gives to coins and crowns that have
      // landed.
      now += id == BONUS_IDLE_ICON_ID || id == JACKPOT_IDLE_ICON_ID;
    }
    fewest = std::min(fewest, now);
    coins = std::max(coins, now);
  };
  const int64_t money = visit->BackendsMoney();
  SpinToEnd("choice");
  EXPECT_GE(coins, 6u);
  EXPECT_GE(fewest, 6u) << "none is lost";
  EXPECT_GT(visit->BackendsMoney(), money);
  visit->ExpectBalance();
  EXPECT_GE(ShownCoins().size(), 6u) << "the reels show the field as it was left";
  SpinToEnd("lose");
}

TEST_F(LuckyChilliSlotTest, ACoinBearsItsWorthUntilTheReelsTurn) {
  SpinToEnd("lose");
  const auto coins = ShownCoins();
  SpinToEnd("lose");
  // This needs two lost spins that differ in their coins, by cell or by number.
  EXPECT_NE(ShownCoins(), coins);
  const auto last = ShownCoins();
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(ShownCoins(), last) << "as the player left it";
}

TEST_F(LuckyChilliSlotTest, ACoinThatTurnsByBearsNoNumberOfTheLastGame) {
  SpinToEnd("choice");
  // The reels must still turn during all checks: 200 steps of 0.02 make 4 seconds, less than these
  // 5.
  for (const auto& reels : visit->machine->reelsConfiguration) reels->spinDuration = 5;
  Spin("lose");
  for (int i = 0; i < 200; ++i) {
    visit->game.world.Step(0.02);
    for (const auto& coin : visit->game.world.Root().FindAll<LuckyChilliBonusIcon>())
      ASSERT_FALSE(coin->coinsLabel->Owner().IsActiveInHierarchy()) << coin->coinsLabel->Text();
  }
}

TEST_F(LuckyChilliSlotTest, EnoughCrownsWinTheLargestJackpotThatTheyReach) {
  auto& panel = Find<LuckyChilliJackpotPanel>();
  // The rewards below rest on a bet of 10: two crowns pay 10 * 10 = 100 and five pay 500 * 10 =
  // 5000. Four lie between two counts and still win the 500 of three.
  panel.SetMultipliers({{2, 10}, {3, 50}, {5, 500}});
  const struct {
    int crowns;
    int64_t reward;  // none at 0
  } cases[] = {{0, 0}, {1, 0}, {2, 100}, {3, 500}, {4, 500}, {5, 5000}, {9, 5000}};
  for (const auto& [crowns, reward] : cases) {
    // CheckJackpot leaves _active alone when a count reaches nothing, so without Reset the jackpot
    // of the case before would remain.
    panel.Reset();
    panel.CheckJackpot(crowns);
    EXPECT_EQ(panel.WillBeJackpot(), reward > 0) << crowns;
    if (reward > 0) EXPECT_EQ(panel.GetJackpotReward(), reward) << crowns;
  }
}

TEST_F(LuckyChilliSlotTest, AFailedAnswerGoesOnWithTheSameField) {
  auto& game = Find<LuckyChilliBonusGame>();
  int games = 0;
  bool wasActive = false;
  visit->play = [&] {
    const bool isActive = game.Owner().IsActive();
    // Acts only at the moment the game opens: the first time the choice is made to fail, from the
    // second on the server answers again.
    if (isActive && !wasActive) server.Switch(++games == 1 ? "fail slot.choose 500" : "ok");
    wasActive = isActive;
  };
  SpinToEnd("choice");
  // Gives the game up to 600 steps to open a second time.
  for (int i = 0; i < 600 && games < 2; ++i) visit->Step();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_GE(games, 2);
  visit->ExpectBalance();
}

TEST_F(LuckyChilliSlotTest, AFieldThatFitsNoRoomIsPlayedToItsEndUnseen) {
  const int64_t money = visit->BackendsMoney();
  // The map has a single reel of three cells where the view has five reels. The 70 in the field
  // must reach the player all the same, as the expectation on the money shows.
  server.Switch(R"(set slots.LuckyChilli.bonusGame {"picksLeft":3,"coins":0,"map":[[1,100,3]],)"
                R"("field":[[0,1,100,70]]})");
  visit->Open();
  visit->game.world.Pass(20);
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_FALSE(Find<LuckyChilliBonusGame>().Owner().IsActive());
  EXPECT_NE(visit->game.world.TakeErrors(), "") << "the field has five reels";
  EXPECT_GE(visit->BackendsMoney(), money + 70);
  SpinToEnd("lose");
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::luckychilli

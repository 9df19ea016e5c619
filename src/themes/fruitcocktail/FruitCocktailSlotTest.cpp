/*
 * Plays the slot through a simulated visit with a switchable server and checks its two extra
 * games. The risk game is driven by hand: a winning spin makes the stake, the parser opens the
 * card window, and a card or a taken reward closes it. The bonus game comes ready-made in the
 * reply to a spin and plays itself. What the player sees is compared with the money the backend
 * holds, as the two could drift apart.
 */
#include <gtest/gtest.h>

#include "FruitCocktailBonusGame.h"
#include "FruitCocktailRiskGame.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "themes/SlotVisit.h"

namespace themes::fruitcocktail {
namespace {

struct FruitCocktailSlotTest : SlotTest {
  FruitCocktailSlotTest() : SlotTest("FruitCocktail") {}
  // A win, and the card game about it.
  int64_t BeginRisk() {
    // The stake is read before the window opens, while the display still shows the win of this
    // spin. Callers compare the later sums with it.
    Spin("win 1");
    EXPECT_TRUE(visit->WaitUntilReady());
    const int64_t stake = visit->display->Win();
    Find<FruitCocktailRiskGameSpinParser>().StartRiskGame();
    visit->game.world.Pass(2);
    EXPECT_EQ(Find<FruitCocktailRiskGame>().window->IsActive(), true);
    return stake;
  }
};

TEST_F(FruitCocktailSlotTest, AWinIsDoubledOrLost) {
  auto& game = Find<FruitCocktailRiskGame>();
  // The outcome of a card isn't set by the test, so rounds go on until both have been met, 12 at
  // most.
  int won = 0, lost = 0;
  for (int round = 0; round < 12 && (won == 0 || lost == 0); ++round) {
    const int64_t stake = BeginRisk();
    const int64_t money = visit->BackendsMoney();
    game.SelectCard(1 + round % 4);
    visit->game.world.Pass(5);
    const bool isWon = game.Stake() > 0;
    EXPECT_EQ(game.Stake(), isWon ? 2 * stake : 0);
    // The win was credited before the card was picked, so the backend changes by one stake, not
    // two. With a stake of 10 a good card makes it 20 and adds 10; a bad one makes it 0 and takes
    // 10 back.
    EXPECT_EQ(visit->BackendsMoney(), money + (isWon ? stake : -stake));
    if (isWon) game.TakeReward();
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_FALSE(game.window->IsActive());
    EXPECT_EQ(visit->display->Win(), game.Stake());
    visit->game.world.Pass(1);
    visit->ExpectBalance();
    ++(isWon ? won : lost);
  }
  EXPECT_TRUE(won > 0 && lost > 0);
}

TEST_F(FruitCocktailSlotTest, TheNextSpinTakesTheOfferAway) {
  auto& parser = Find<FruitCocktailRiskGameSpinParser>();
  Spin("win");
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_TRUE(parser.riskButton->IsActive());
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  // Looked up again after Open, and this one is used from here on.
  auto& reopened = Find<FruitCocktailRiskGameSpinParser>();
  EXPECT_TRUE(reopened.riskButton->IsActive()) << "it stands as long as the player doesn't spin";
  Spin("lose");
  EXPECT_FALSE(reopened.riskButton->IsActive());
  // A start without an offer must not leave the machine stuck.
  reopened.StartRiskGame();
  EXPECT_TRUE(visit->WaitUntilReady());
}

TEST_F(FruitCocktailSlotTest, AfterAFailureTheOfferIsWhatTheServerKnows) {
  auto& game = Find<FruitCocktailRiskGame>();
  auto& parser = Find<FruitCocktailRiskGameSpinParser>();
  // The first trouble refuses the pick, the second loses its answer, so the client can't tell by
  // itself whether the card was played.
  for (const char* trouble : {"fail slot.choose 500", "lose slot.choose"}) {
    SCOPED_TRACE(trouble);
    const int64_t stake = BeginRisk();
    const int64_t money = visit->BackendsMoney();
    server.Switch(trouble);
    game.SelectCard(1);
    visit->game.world.Pass(4);
    EXPECT_NE(visit->game.world.TakeErrors(), "");
    server.Switch("ok");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_FALSE(game.window->IsActive());
    visit->ExpectBalance();

    const int64_t won = visit->BackendsMoney() - money;  // by a pick whose answer was lost
    // With a stake of 10: a pick that didn't count gives 0 and the offer stays at 10; one that won
    // gives 10 and the offer is 20; one that lost gives -10 and there is nothing left to offer.
    EXPECT_EQ(parser.riskButton->IsActive(), won >= 0);
    if (won < 0) continue;
    parser.StartRiskGame();
    visit->game.world.Pass(2);
    EXPECT_EQ(game.Stake(), stake + won);
    game.TakeReward();
    EXPECT_TRUE(visit->WaitUntilReady());
  }
}

TEST_F(FruitCocktailSlotTest, WhoSpentTheWinIsToldAndAskedNoMore) {
  auto& parser = Find<FruitCocktailRiskGameSpinParser>();
  SpinToEnd("win");
  server.Switch("set money 0");
  int told = 0;
  // Declared after the counter, so it is destroyed before it: the handler holds the counter by
  // reference.
  const auto telling =
      slot_machine::SlotScreenEvents::Current().SpinFailed.Connect([&](auto&, auto&) { ++told; });
  parser.StartRiskGame();
  visit->game.world.Pass(3);
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(parser.riskButton->IsActive());
  EXPECT_NE(visit->game.world.TakeErrors(), "");
}

TEST_F(FruitCocktailSlotTest, ALightRunsAroundTheSmallReels) {
  auto& game = Find<FruitCocktailBonusGame>();
  const std::string table =
      R"("extra":{"paytable":[{"icon":7,"rate":1},{"icon":1,"rate":9},{"icon":2,"rate":8},{"icon":3,"rate":7},)"
      R"({"icon":4,"rate":6},{"icon":5,"rate":5},{"icon":6,"rate":4}],"edge":[1,2,3,4,5,6,7,1,2,3,4,5,6,7,1,2,3,4,5,6]})";
  // Points are the sum of the rates of the steps, here 7 + 1 = 8. A step with table 0 brings none
  // and ends its run. Steps that contradict their own reels or the paytable must keep the game
  // from opening.
  const struct {
    const char* steps;
    int points;
    bool isPlayed;
  } cases[] = {
      {R"([{"slot":[3,1,3],"table":3,"rate":7},{"slot":[1,2,4],"table":0}],[{"slot":[7,7,7],"table":7,"rate":1},{"slot":[1,1,1],"table":0}])",
       8, true},
      {R"([{"slot":[1,2,4],"table":0}])", 0, true},
      {R"([{"slot":[1,2,4],"table":3,"rate":7}])", 0, false},  // no reel shows it
      {R"([{"slot":[1,2,9],"table":0}])", 0, false},
      {"", 0, false},
  };
  for (const auto& [steps, points, isPlayed] : cases) {
    SCOPED_TRACE(steps);
    const int64_t money = visit->BackendsMoney();
    bool wasSeen = false;
    // Sampled during play, because the game may be closed again once the machine is ready.
    visit->play = [&] { wasSeen |= game.Owner().IsActive(); };
    Spin(R"(lose {"extra":{"fruitCocktail.bonusGame":{"reward":80,"steps":[)" + std::string(steps) + "]," +
         table + "}}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(wasSeen, isPlayed);
    EXPECT_EQ(visit->game.world.TakeErrors().empty(), isPlayed);
    if (isPlayed) {
      EXPECT_EQ(game.pointsController->GetPoints(), points);
      EXPECT_EQ(game.frame->LitItem(), FruitCocktailBonusGameFrame::exit);
      // The reply lists icon 7 with rate 1 first, yet the first label belongs to icon 1 with its
      // 9.
      EXPECT_EQ(game.paytable.front()->Text(), "x9");
    }
    // The spin costs 10 and the reward of 80 is paid even if the game was refused.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 80);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::fruitcocktail

/*
 * Plays the slot against a test server whose replies are scripted by name or as JSON, and compares
 * the game's objects, the display and the server's balance. The cases cover the card guess with
 * its failures, a respin within free spins, and the gem bonus game. Time passes only as the tests
 * let it, through Pass or the helpers that play a spin to its end.
 */
#include <gtest/gtest.h>

#include "Rarure777BonusGame.h"
#include "Rarure777RiskGame.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "themes/SlotVisit.h"

namespace themes::rarure777 {
namespace {

struct Rarure777SlotTest : SlotTest {
  Rarure777SlotTest() : SlotTest("Rarure777") {}
  void Offer() {
    SpinToEnd("win");
    visit->game.world.Pass(1);
    ASSERT_TRUE(Find<Rarure777RiskGame>().IsOpen());
  }
};

TEST_F(Rarure777SlotTest, AGuessDoublesTheWinOrLosesIt) {
  auto& risk = Find<Rarure777RiskGame>();
  bool hasWon = false, hasLost = false;
  for (int i = 0; i < 30 && !(hasWon && hasLost); ++i) {
    // A spin costs 10, so this is the balance with the stake paid. From 1000 and a win of 50 the
    // balance becomes 1040, and the win is 1040 - 990 = 50.
    const int64_t before = visit->BackendsMoney() - 10;
    Offer();
    const int64_t money = visit->BackendsMoney();
    const int64_t win = money - before;
    risk.ChooseRed();
    risk.ChooseBlack();  // a second tap
    visit->game.world.Pass(4);
    const int64_t change = visit->BackendsMoney() - money;
    // Either way the guess moves the balance by the win itself: doubling adds it once more, losing
    // takes it back.
    EXPECT_EQ(std::abs(change), win);
    EXPECT_EQ(risk.redCard->IsActive(), change > 0);
    EXPECT_EQ(risk.blackCard->IsActive(), change < 0);
    EXPECT_EQ(visit->display->Win(), change > 0 ? 2 * win : 0);
    visit->ExpectBalance();
    (change > 0 ? hasWon : hasLost) = true;
  }
  EXPECT_TRUE(hasWon && hasLost);
  SpinToEnd("lose");
  EXPECT_FALSE(risk.IsOpen());
}

TEST_F(Rarure777SlotTest, AGuessThatFailsIsGivenBack) {
  auto& risk = Find<Rarure777RiskGame>();
  // The flag tells whether the server carried the guess out. If it did not, the card must be on
  // offer again after the reload; if it did and just the reply was lost, it must not.
  for (const auto& [trouble, isCarriedOut] :
       {std::pair{"fail slot.choose 500", false}, {"lose slot.choose", true}}) {
    SCOPED_TRACE(trouble);
    Offer();
    server.Switch(trouble);
    risk.ChooseRed();
    visit->game.world.Pass(60);
    server.Switch("ok");
    visit->game.world.Pass(5);
    EXPECT_NE(visit->game.world.TakeErrors(), "");
    EXPECT_EQ(risk.IsOpen(), !isCarriedOut);
    visit->ExpectBalance();
  }
}

TEST_F(Rarure777SlotTest, LightningStrikesInFreeSpinsToo) {
  PlayToEnd("free respin lose lose lose lose lose lose lose lose lose");
  EXPECT_EQ(visit->spins->respins, 1);
  // The respin counts as a free spin too, so one respin makes 10 + 1 = 11.
  EXPECT_EQ(visit->spins->free, 10 + visit->spins->respins);
  visit->ExpectBalance();
}

TEST_F(Rarure777SlotTest, WhoSpentTheWinIsToldAndAskedNoMore) {
  auto& risk = Find<Rarure777RiskGame>();
  Offer();
  // Emptied while the card is on offer, so that the guess is refused: one SpinFailed, and no new
  // offer.
  server.Switch("set money 0");
  int told = 0;
  const auto telling =
      slot_machine::SlotScreenEvents::Current().SpinFailed.Connect([&](auto&, auto&) { ++told; });
  risk.ChooseRed();
  visit->game.world.Pass(3);
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(risk.IsOpen());
  EXPECT_NE(visit->game.world.TakeErrors(), "");
}

TEST_F(Rarure777SlotTest, GemsAreOpenedUntilOneEndsTheGame) {
  auto& game = Find<Rarure777BonusGame>();
  // Points are summed multipliers. A 5 followed by "end" stays 5; a 2 followed by "collect" also
  // takes the unopened ones, 2 + 3 + 4 = 9.
  const struct {
    std::string field;
    std::string points;
  } cases[] = {
      {R"("steps":[{"type":"mult","mult":5},{"type":"end"}],"couldBe":[{"type":"mult","mult":10},{"type":"collect"}])",
       "5"},
      {R"("steps":[{"type":"mult","mult":2},{"type":"collect"}],"couldBe":[{"type":"mult","mult":3},{"type":"mult","mult":4}])",
       "9"}};
  for (const auto& [field, points] : cases) {
    SCOPED_TRACE(field);
    const int64_t money = visit->BackendsMoney();
    int gem = 0;
    // Picks gems 0, 0, 1, 1 and so on up to 8, 8, then starts over, so a repeated pick must do no
    // harm.
    visit->play = [&] {
      if (game.Owner().IsActive()) game.MakeStep(gem++ / 2 % 9);  // each twice
    };
    SpinToEnd(R"(lose {"extra":{"rarure777.bonusGame":{"reward":90,)" + field + "}}}");
    EXPECT_EQ(game.pointsController->points->Text(), points);
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 90);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::rarure777

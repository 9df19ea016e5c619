/*
 * Plays whole spins against scripted answers and checks what remains on the reels and in the
 * balance. The play callback acts for the player while a spin goes on, so tests that need a choice
 * or a passing state set it before SpinToEnd.
 */
#include <gtest/gtest.h>

#include <set>

#include "GladiatorsBonusGame.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "themes/SlotVisit.h"

namespace themes::gladiators {
namespace {

struct GladiatorsSlotTest : SlotTest {
  GladiatorsSlotTest() : SlotTest("Gladiators", 3) {}
  GladiatorsBonusGame& Game() { return Find<GladiatorsBonusGame>(); }
  int IconAt(int reel, int row) { return visit->machine->GetItem({reel, row})->ItemId(); }
};

// Fighter 5 is beyond the four that have weapons, and his wilds must appear all the same. The
// cells [7,1] and [1,3] are there to be dropped by the parser, so just the other three are
// checked.
TEST_F(GladiatorsSlotTest, EachFighterTurnsCellsIntoWilds) {
  for (int fighter = 1; fighter <= 5; ++fighter) {
    SCOPED_TRACE(fighter);
    SpinToEnd(R"(lose {"extra":{"gladiators.wild":[{"gladiator":[[0,0]],"gladiatorNumber":)" +
              std::to_string(fighter) + R"(,"wild":[2,0],"newWilds":[[2,1],[2,2],[4,1],[7,1],[1,3]]}]}})");
    for (const auto& [reel, row] : {std::pair{2, 1}, {2, 2}, {4, 1}}) EXPECT_EQ(IconAt(reel, row), 9);
  }
}

TEST_F(GladiatorsSlotTest, NewWildsAreStillThereAfterARestart) {
  for (int i = 0; i < 15; ++i) {
    SpinToEnd(R"({"with":"gladiators.wild"})");
    const auto left = Icons();
    // Opens the game anew, so the icons compared below come from the restored state and not from
    // the animation that has just ended.
    visit->Open();
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(Icons(), left);
  }
}

TEST_F(GladiatorsSlotTest, InFreeSpinsTwoOnARowChangeAllBetweenThem) {
  std::set<int> icons;
  // Icons are gathered while the spin runs, because the flash, 15, is hidden again after its
  // animation and would be missing at the end. 10 is the wild of free spins.
  visit->play = [&] {
    for (const auto& icon : visit->game.world.Root().FindAll<slot_machine::SimpleSlotIcon>())
      icons.insert(icon->ItemId());
  };
  SpinToEnd("free");
  EXPECT_TRUE(icons.contains(10));
  EXPECT_TRUE(icons.contains(15));
}

TEST_F(GladiatorsSlotTest, TheFightCountsThePlayersHitsAndDoublesThemIfHeWins) {
  auto& game = Game();
  for (const bool takesLeft : {true, false}) {
    bool isAsked = false;
    int64_t points = 0;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      if (game.chooseView->IsActive()) {
        isAsked = true;
        game.ChooseSide(takesLeft);
        game.ChooseSide(!takesLeft);  // too late
      }
      // Read while the game is active, so the last value kept is the one after any doubling.
      points = game.pointsController->GetPoints();
    };
    const int64_t money = visit->BackendsMoney();
    SpinToEnd("choice");
    EXPECT_TRUE(isAsked);
    EXPECT_GT(points, 0);
    // The fight goes on until one of the two has no health left.
    EXPECT_EQ(std::min(game.gladiators[0]->Health(), game.gladiators[1]->Health()), 0);
    const int64_t lines = visit->machine->LastSpinParameters()->Reward();
    // With 18 points and 20 won on the lines the balance must grow by 190: -10 + 20 + 180.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + lines + points * 10);
    visit->ExpectBalance();
  }
}

TEST_F(GladiatorsSlotTest, AFailedAnswerGivesTheChoiceBack) {
  auto& game = Game();
  int choices = 0;
  visit->play = [&] {
    if (!game.Owner().IsActive() || !game.chooseView->IsActive()) return;
    // Just the first choice meets an error; later ones are answered, so the game can end.
    server.Switch(++choices == 1 ? "fail slot.choose 500" : "ok");
    game.ChooseSide(true);
  };
  SpinToEnd("choice");
  // The limit makes the test fail instead of hanging if the choice never comes back.
  for (int i = 0; i < 600 && choices < 2; ++i) visit->Step();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_GE(choices, 2);
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::gladiators

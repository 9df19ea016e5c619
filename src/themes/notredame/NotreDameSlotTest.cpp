/*
 * Plays whole spins of the NotreDame machine and compares what its components show with what the
 * backend paid. Each test sends a result through Spin, lets the visit run until it is ready, and
 * then reads labels, cards or held icons. The bonus game is played by a callback, which the visit
 * calls on its way.
 */
#include <gtest/gtest.h>

#include "ExtraSpinActionNotreDameCardsForBonusGame.h"
#include "NotreDameBonusGame.h"
#include "slot_machine/reel_actions/FreezeIconsInSight.h"
#include "themes/SlotVisit.h"

namespace themes::notredame {
namespace {

struct NotreDameSlotTest : SlotTest {
  NotreDameSlotTest() : SlotTest("NotreDame") {}
};

TEST_F(NotreDameSlotTest, TheValueThatComesThriceWinsAndTheTableHoldsThreeOfEach) {
  auto& game = Find<NotreDameBonusGame>();
  const int64_t money = visit->BackendsMoney();
  int card = 0;
  std::map<int, int> values;
  visit->play = [&] {
    if (!game.Owner().IsActive()) return;
    // The clicks go 0, 0, 1, 1 and so on to 11, 11 and begin again, so open cards are clicked too
    // and must not take a second step.
    game.OnCardClick(card++ / 2 % 12);  // each twice, many at a time
    // The count starts anew at each call, so the last one made while the game is active remains.
    values.clear();
    for (const auto& item : game.items) ++values[item->Value()];
  };
  Spin(R"(lose {"extra":{"notreDame.bonusGame":{"steps":[5,10,5,20,5],"reward":500}}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  // Five cards come from the steps and seven are dealt. A card left closed would add a key of 0.
  EXPECT_EQ(values, (std::map<int, int>{{5, 3}, {10, 3}, {15, 3}, {20, 3}}));
  // The reward of 500 over the winning 5.
  EXPECT_EQ(game.pointsController->bet->Text(), "100");
  EXPECT_EQ(visit->BackendsMoney(), money - 10 + 500);
  visit->ExpectBalance();
}

TEST_F(NotreDameSlotTest, CardsAreCountedAlsoAfterARestart) {
  const auto counted = [&] { return Find<ExtraSpinActionNotreDameCardsForBonusGame>().cards->Text(); };
  EXPECT_EQ(counted(), "0");
  for (int i = 0; i < 8; ++i) {
    Spin("lose");
    EXPECT_TRUE(visit->WaitUntilReady());
  }
  const auto before = counted();
  EXPECT_NE(before, "0");
  EXPECT_EQ(Find<ExtraSpinActionNotreDameCardsForBonusGame>().betLabel->Text(), "10");
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  // The label must be filled again on opening, before any further spin.
  EXPECT_EQ(counted(), before);
}

TEST_F(NotreDameSlotTest, ShiningPanesStayInFreeSpins) {
  Spin("free");
  server.Switch(R"(next NotreDame lose {"extra":{"transformation.freeze":[[1,0],[3,2]]}})");
  size_t most = 0;
  while (!visit->IsReady()) {
    size_t held = 0;
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row)
        held += bool(Find<slot_machine::FreezeIconsInSight>().GetItem({reel, row}));
    // The number of held icons may grow or stay during the free spins, but not fall; after the
    // last one it may.
    if (visit->machine->FreeSpinsLeft() > 0) EXPECT_GE(held, most);
    most = std::max(most, held);
    visit->Step();
  }
  EXPECT_GE(most, 2);
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::notredame

/*
 * Runs spins of the PeterPan machine and watches the big wilds, the fireflies and the crocodile
 * while the visit steps on. What lives only during a spin is sampled in the loop or in the play
 * callback, as it is gone once the visit is ready; the money and balance are compared at the end.
 */
#include <gtest/gtest.h>

#include "PeterPanBonusGame.h"
#include "PeterPanFairyAction.h"
#include "PeterPanWildSpinAction.h"
#include "themes/SlotVisit.h"

namespace themes::peterpan {
namespace {

struct PeterPanSlotTest : SlotTest {
  PeterPanSlotTest() : SlotTest("PeterPan") {}
};

TEST_F(PeterPanSlotTest, AWildGrowsOverItsReelUntilTheNextSpin) {
  Spin("respin");
  EXPECT_TRUE(visit->WaitUntilReady());
  // A reference, so the check after the next spin sees the same map emptied.
  const auto& wilds = Find<PeterPanWildSpinAction>().BigWilds();
  ASSERT_FALSE(wilds.empty());
  for (const auto& [reel, wild] : wilds) {
    EXPECT_EQ(wild->ItemId(), 13);
    EXPECT_TRUE(wild->GameObject().IsActiveInHierarchy());
    EXPECT_FALSE(
        visit->machine->GetItems([](const app::IReelItem& icon) { return icon.ItemId() == 9; }).empty());
  }
  visit->ExpectBalance();
  Spin("lose");
  // Checked before waiting: the wilds go when the spin starts, not when its result comes.
  EXPECT_TRUE(wilds.empty());
  EXPECT_TRUE(visit->WaitUntilReady());
}

TEST_F(PeterPanSlotTest, FirefliesGoWithTheFreeSpins) {
  Spin("free");
  size_t seen = 0;
  while (!visit->IsReady()) {
    seen = std::max(seen, Find<PeterPanFairyAction>().FairiesInSight());
    visit->Step();
  }
  EXPECT_GT(seen, 0);
  EXPECT_EQ(Find<PeterPanFairyAction>().FairiesInSight(), 0);
  visit->ExpectBalance();
}

TEST_F(PeterPanSlotTest, TheTurtleSnapsAtAnEmptyLastBarrel) {
  auto& game = Find<PeterPanBonusGame>();
  // A last 0 ends in "Inner" and a last 20 in "Away". The -5 is an empty barrel too, but not a
  // zero, so the crocodile stays in "Come".
  for (const auto& [steps, state] : {std::pair{"10,5,0", "Inner"}, {"10,20", "Away"}, {"10,-5", "Come"}}) {
    SCOPED_TRACE(steps);
    const int64_t money = visit->BackendsMoney();
    std::string turtle;
    int barrel = 0;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      game.Find(barrel++);
      // Overwritten at each call, so the last state seen while the game is active is compared.
      turtle = game.crocodile->CurrentState();
    };
    Spin(std::string(R"(lose {"extra":{"peter.bonusGame":{"reward":150,"steps":[)") + steps + "]}}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(turtle, state);
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 150);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::peterpan

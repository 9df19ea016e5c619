/*
 * Plays the Robin slot against a backend that is told how a spin ends, and compares what the scene
 * shows with what the server sent. Each test asks for an outcome, lets `visit->play` act or watch
 * while the spin runs, and waits until the slot is ready. Most of what is checked is gone by then,
 * so it is gathered on the way. Balances are compared at the end where money matters.
 */
#include <gtest/gtest.h>

#include "RobinBags.h"
#include "RobinBonusGame.h"
#include "RobinFreeSpins.h"
#include "themes/SlotVisit.h"

namespace themes::robin {
namespace {

struct RobinSlotTest : SlotTest {
  RobinSlotTest() : SlotTest("Robin") {}
  // What is written on the bags in sight, and on all other icons that could be one.
  std::string Bags() {
    // Each text ends with a space, as in the list that the test builds from the server's answer.
    std::string bags;
    for (const auto& icon :
         visit->machine->GetItems([](const app::IReelItem& item) { return item.ItemId() == 12; }))
      bags += icon->GameObject().Get<RobinBagIcon>()->rewardLabel->Text() + " ";
    return bags;
  }
};

TEST_F(RobinSlotTest, BagsShowTheirCoins) {
  std::string seen;
  // A win need not bring bags, so up to forty spins are made until one does.
  for (int i = 0; i < 40 && seen.empty(); ++i) {
    Spin("win");
    EXPECT_TRUE(visit->WaitUntilReady());
    seen = Bags();
    std::string expected;
    for (const auto& bag :
         visit->machine->LastSpinParameters()->Spin()->extra.GetArray("robin.bags").AsObjects())
      expected += SlotVisit::Formatted(bag.GetInt64("reward")) + " ";
    // Without bags both strings are empty, so this holds in every round; with bags their order
    // counts too.
    EXPECT_EQ(seen, expected);
  }
  // Forty spins without a bag would otherwise pass unnoticed.
  EXPECT_NE(seen, "");
  visit->ExpectBalance();
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Bags(), seen) << "also when the slot is opened again";
}

TEST_F(RobinSlotTest, ArrowsFlyInFreeSpinsAndGoWithThem) {
  auto& range = Find<RobinFreeSpinsMoveArrowParser>();
  size_t arrows = 0, gold = 0;
  for (int series = 0; series < 3; ++series) {
    Spin("free");
    while (!visit->IsReady()) {
      // The highest number seen at one moment, as none are left when the spin is over.
      arrows = std::max(arrows, range.ArrowsInSight());
      // Icons are looked at only while the reels stand. The same ones count again at each step, so
      // the sum only tells whether there were some.
      if (!visit->machine->CurrentReels()->InProgress())
        gold +=
            visit->machine->GetItems([](const app::IReelItem& icon) { return icon.ItemId() == 11; }).size();
      visit->Step();
    }
    EXPECT_EQ(range.ArrowsInSight(), 0);
    visit->ExpectBalance();
  }
  EXPECT_GT(arrows, 1);
  EXPECT_GT(gold, 0);
}

TEST_F(RobinSlotTest, AHitShowsWhatItsSectorIsWorth) {
  auto& hits = Find<RobinFreeSpinsTargetHitParser>();
  // 7 is none of the sectors and still has a state of its own, while 0 leaves the target away. A
  // list of two sectors leaves it away as well, and is the only case that must log an error.
  const struct {
    const char* sectors;
    int won;
    const char* state;
  } cases[] = {
      {"5,10,15", 10, "arrow_2"}, {"5,10,15", 7, "arrow_3"}, {"5,10", 5, "Away"}, {"5,10,15", 0, "Away"}};
  for (const auto& [sectors, won, state] : cases) {
    SCOPED_TRACE(testing::Message() << sectors << " " << won);
    std::string seen = "Away";
    visit->play = [&] {
      // Keeps the last state other than "Away", so that it is still known after the target has
      // left.
      if (const auto& now = hits.bigTarget->CurrentState(); now != "Away") seen = now;
    };
    Spin("lose {\"extra\":{\"robin.freeSpinsEarned\":" + std::to_string(won) + ",\"robin.targetSectors\":[" +
         sectors + "]}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(seen, state);
    EXPECT_EQ(visit->game.world.TakeErrors().empty(), std::string(sectors) != "5,10");
  }
}

TEST_F(RobinSlotTest, TargetsGivePointsAndMultiplyThem) {
  auto& game = Find<RobinBonusGame>();
  const int64_t money = visit->BackendsMoney();
  int target = 7;
  visit->play = [&] {
    // One shot at each call, from target 7 down to 0, and then none.
    if (game.Owner().IsActive() && target >= 0) game.Shoot(target--);
  };
  Spin(R"(lose {"extra":{"robin.bonusGame":{"reward":450,"couldBe":[{"type":"points","value":8}],"steps":[)"
       R"({"type":"points","value":10},{"type":"Points","value":3},{"type":"points","value":5}]}}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  // 10 + 5; the x3 between them isn't in these points. The reward fits all three steps: 15 points
  // times 3 times the stake of 10 is 450.
  EXPECT_EQ(game.pointsController->GetPoints(), 15);
  EXPECT_EQ(game.targets[7]->label->Text(), "10");
  EXPECT_EQ(game.targets[6]->label->Text(), "x3");
  EXPECT_EQ(game.targets[0]->label->Text(), "8") << "the first one that wasn't hit";
  EXPECT_FALSE(game.targets[1]->IsOpen());
  EXPECT_EQ(visit->BackendsMoney(), money - 10 + 450);
  visit->ExpectBalance();
}

TEST_F(RobinSlotTest, TheLastMissedTargetCanBeReadBeforeTheRoomCloses) {
  auto& game = Find<RobinBonusGame>();
  int steps = 0;
  visit->play = [&] {
    if (!game.Owner().IsActive()) return;
    game.Shoot(0);
    // Counts the steps in which the last target is open while the room still is, which is the time
    // left to read it.
    steps += game.targets.back()->IsOpen();
  };
  const std::string missed = R"({"type":"points","value":8})";
  std::string others = missed;
  // One target is hit, so the others need one entry each: with eight targets the loop adds six to
  // the first, seven in all.
  for (size_t target = 2; target < game.targets.size(); ++target) others += "," + missed;
  SpinToEnd(R"(lose {"extra":{"robin.bonusGame":{"reward":50,"couldBe":[)" + others +
            R"(],"steps":[{"type":"points","value":5}]}}})");
  EXPECT_GE(steps, 15);
}

}  // namespace
}  // namespace themes::robin

/*
 * Plays whole spins against the test server and checks the card game, the cashback bag, the
 * multiplying wilds and the shots of free spins. Replies are forced by commands or JSON given to
 * the spin. States that pass during a spin are caught by the play callback, and lasting ones are
 * read from the reels and the backend afterwards.
 */
#include <gtest/gtest.h>

#include <set>

#include "GangstersBonusGame.h"
#include "GangstersCashbackSpinParser.h"
#include "GangstersWildSpinParser.h"
#include "themes/SlotVisit.h"

namespace themes::gangsters {
namespace {

struct GangstersSlotTest : SlotTest {
  GangstersSlotTest() : SlotTest("Gangsters", 8) {}
  int IconAt(int reel, int row) { return visit->machine->GetItem({reel, row})->ItemId(); }
};

TEST_F(GangstersSlotTest, CardsWinWhatTheyCountUpTo21) {
  auto& game = Find<GangstersBonusGame>();
  std::set<bool> outcomes;  // whether it was too much
  // Even rounds collect at once and odd ones draw on, so that both a fair sum and one above 21
  // turn up within 12 spins.
  for (int i = 0; i < 12 && outcomes.size() < 2; ++i) {
    const bool isGreedy = i % 2;
    std::string sum;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      // Overwritten as long as the hint is visible, so the last sum remains after the game has
      // closed.
      if (game.view->pointsHint->IsActive()) sum = game.view->pointsLabel->Text();
      if (!game.buttons->IsActive()) return;
      if (isGreedy) game.MakeStep();
      game.Collect();  // a second tap
    };
    const int64_t money = visit->BackendsMoney();
    SpinToEnd("choice");
    // The label reads like "18/21", and stoi stops at the slash.
    const int points = std::stoi(sum), paid = points > 21 ? 1 : points;
    outcomes.insert(points > 21);
    EXPECT_EQ(game.pointsController->points->Text(), std::to_string(paid)) << sum;
    const int64_t lines = visit->machine->LastSpinParameters()->Reward();
    // What is left after the bet of 10, the lines and the card game, which pays 180 for 18 points
    // and 10 for 24.
    const int64_t bag = visit->BackendsMoney() - (money - 10 + lines + paid * 10);
    EXPECT_GE(bag, 0) << "which may have opened, too";
    visit->ExpectBalance();
  }
  EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(GangstersSlotTest, ClipsOpenTheBag) {
  auto& bag = Find<GangstersCashbackSpinParser>();
  server.Switch("set slots.Gangsters.bag.icons 8");
  server.Switch("set slots.Gangsters.bag.coins 5000");
  const int64_t money = visit->BackendsMoney();
  int spins = 0;
  // 60 lost spins cost 600, so a payout of 5000 still lifts the money past this mark, and smaller
  // changes don't.
  while (visit->BackendsMoney() < money + 4000 && spins < 60) {
    SpinToEnd("lose");
    ++spins;
  }
  EXPECT_LT(spins, 60);
  EXPECT_LT(bag.Shown().icons, 8);
  EXPECT_LT(bag.Shown().coins, 100);
  visit->ExpectBalance();
}

// A half goes to the even neighbour.
TEST_F(GangstersSlotTest, TheBagTakesItsShareAsSoonAsTheReelsTurn) {
  auto& bag = Find<GangstersCashbackSpinParser>();
  const struct {
    double rate;
    int64_t share;
  } cases[] = {{50, 5}, {25, 2}, {35, 4}, {0, 0}};
  // The first spin sets the bag to 100 coins and the rate; the second is watched for the share of
  // its bet of 10. The sums are gathered in a set, since the reply may soon replace the expected
  // one.
  for (const auto& [rate, share] : cases) {
    SpinToEnd(R"(lose {"extra":{"cashback":{"icons":3,"limit":10,"coins":100,"rate":)" +
              std::to_string(rate) + "}}}");
    std::set<int64_t> shown;
    visit->play = [&] { shown.insert(bag.Shown().coins); };
    SpinToEnd("lose");
    // The callback holds a local set by reference and must go before it does.
    visit->play = [] {};
    EXPECT_TRUE(shown.count(100 + share)) << rate;
  }
}

TEST_F(GangstersSlotTest, RosesBearTheirMultiplier) {
  // Three good wilds, one on a reel that doesn't exist, which is dropped, and one with a
  // multiplier that has no icon, which is logged.
  SpinToEnd(R"(lose {"extra":{"wilds":[[0,1,3],[1,2,2],[4,0,4],[9,0,2],[2,0,5]]}})");
  EXPECT_EQ(IconAt(0, 1), 16);
  EXPECT_EQ(IconAt(1, 2), 15);
  EXPECT_EQ(IconAt(4, 0), 17);
  EXPECT_LE(IconAt(2, 0), 200);
  EXPECT_NE(visit->game.world.TakeErrors(), "") << "nothing multiplies by 5";
}

TEST_F(GangstersSlotTest, RosesLoseTheirMultiplierWithTheNextSpin) {
  // Searches the whole scene and not just the visible cells, so a sign left elsewhere on a strip
  // is found too.
  const auto countSigns = [&] {
    const auto icons = visit->game.world.Root().FindAll<slot_machine::BaseReelItem>();
    return std::ranges::count_if(
        icons, [](const auto& icon) { return icon->ItemId() >= 15 && icon->ItemId() <= 17; });
  };
  SpinToEnd(R"(lose {"extra":{"wilds":[[0,1,3],[1,2,2],[4,0,4]]}})");
  EXPECT_EQ(countSigns(), 3);
  // Long enough that the check after 1.5 seconds falls in the middle of the spin.
  visit->machine->reelsConfiguration[0]->spinDuration = 3;  // the strips come round
  Spin("lose");
  visit->game.world.Pass(1.5);
  EXPECT_EQ(countSigns(), 0);
  EXPECT_TRUE(visit->WaitUntilReady());
}

TEST_F(GangstersSlotTest, RosesKeepTheirMultiplierOverARestart) {
  SpinToEnd(R"(lose {"with":"wilds"})");
  const auto left = Icons();
  // Without a multiplier on the reels the comparison below would prove little.
  EXPECT_TRUE(std::ranges::any_of(left, [](int id) { return id >= 15 && id <= 17; }));
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Icons(), left);
}

TEST_F(GangstersSlotTest, ShotIconsTurnWildOrKeepAHole) {
  std::set<int> seen;
  visit->play = [&] {
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row) seen.insert(IconAt(reel, row));
  };
  SpinToEnd("free");
  // Finds the first seen id not below the given one and asks whether it is within the same ten: 20
  // to 29 are hit icons, 30 to 39 those turning wild, 40 to 49 those with a hole.
  const auto hasOneFrom = [&](int id) {
    return seen.lower_bound(id) != seen.end() && *seen.lower_bound(id) < id + 10;
  };
  EXPECT_TRUE(hasOneFrom(20));
  EXPECT_TRUE(hasOneFrom(30));
  EXPECT_TRUE(hasOneFrom(40));
  EXPECT_FALSE(Find<GangstersFreeSpinsSpinParser>().bulletsAnim->IsActive());
}

}  // namespace
}  // namespace themes::gangsters

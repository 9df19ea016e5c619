/*
 * Plays spins of the Gnomes slot and checks what the player sees and what is paid. The fixture's
 * tests start a spin, wait until the machine is ready, and then look at the outcome; some also
 * watch the running game through visit->play. FindTopBags is tested alone, without a machine.
 */
#include <gtest/gtest.h>

#include "GnomesBagParser.h"
#include "GnomesBonusGame.h"
#include "GnomesFreeSpinsParser.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/reels/Reel.h"
#include "themes/SlotVisit.h"

namespace themes::gnomes {
namespace {

TEST(GnomesBagParserTest, TakesTheTopmostBagOfEachReel) {
  const std::vector<app::ItemLocation> bags{{1, 2}, {3, 1}, {1, 0}, {3, 2}};
  // Reel 1 keeps row 0 and reel 3 keeps row 1, in the order in which the input has them.
  EXPECT_EQ(GnomesBagParser::FindTopBags(bags), (std::vector<app::ItemLocation>{{3, 1}, {1, 0}}));
}

struct GnomesSlotTest : SlotTest {
  GnomesSlotTest() : SlotTest("Gnomes") {}
  std::vector<int> Icons(int reel) {
    std::vector<int> ids;
    for (int row = 0; row < 3; ++row) ids.push_back(visit->machine->GetItem({reel, row})->ItemId());
    return ids;
  }
};

TEST_F(GnomesSlotTest, ABagFillsItsReelWithCoins) {
  std::set<int> seen;
  std::vector<int> shown;
  // Gathers icons throughout the play, since the final window can't tell what showed in between.
  visit->play = [&] {
    for (const auto& icon : visit->game.world.Root().FindAll<slot_machine::SimpleSlotIcon>())
      seen.insert(icon->ItemId());
  };
  Spin("respin");
  ASSERT_TRUE(visit->WaitUntilReady());
  for (const int icon : {0, 10, 20, 30, 40}) EXPECT_TRUE(seen.contains(icon)) << icon;
  bool hasCoins = false;
  for (int reel = 0; reel < 5; ++reel) {
    const auto icons = Icons(reel);
    const auto coins = std::ranges::find(icons, 40);
    // Coins must reach from the topmost one to the bottom: with coins in rows 1 and 2, the count
    // is 2 and 3 - 1 = 2. Without coins both sides are 0.
    EXPECT_EQ(std::ranges::count(icons, 40), icons.end() - coins) << "all below, too";
    hasCoins |= coins != icons.end();
  }
  EXPECT_TRUE(hasCoins);
  visit->ExpectBalance();
}

// Each kind at its level, next to what the panel says.
TEST_F(GnomesSlotTest, CrystalsGrowAsTheyAreCollected) {
  auto& parser = Find<GnomesFreeSpinsParser>();
  // Below the needed count, at it, at the highest level, and at the first level.
  const struct {
    const char* crystal;
    int icon;
  } cases[] = {{R"({"l":2,"v":1,"n":4,"n2":1})", 22},
               {R"({"l":2,"v":4,"n":4,"n2":1})", 32},
               {R"({"l":3,"v":99,"n":4,"n2":0})", 32},
               {R"({"l":1,"v":0,"n":4,"n2":1})", 12}};
  for (const auto& [crystal, icon] : cases) {
    Spin(std::string(R"(lose {"extra":{"12":)") + crystal + "}}");
    ASSERT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(parser.GetIconId(12), icon) << crystal;
    EXPECT_EQ(parser.GetIconId(11), 11);
  }
}

TEST_F(GnomesSlotTest, CrystalsBurstUntilNothingWins) {
  Spin("free");
  server.Switch("set slots.Gnomes.freeSpinsLeft 4");
  int panels = 0;
  visit->play = [&] { panels += Find<GnomesFreeSpinsCrystalsInfoPanel>().Owner().IsActive(); };
  ASSERT_TRUE(visit->WaitUntilReady());
  EXPECT_GT(visit->spins->respins, 0);
  EXPECT_GT(panels, 10);
  // Gives Disappear time to finish, as it switches the panel off only after a wait.
  visit->game.world.Pass(2);
  EXPECT_FALSE(Find<GnomesFreeSpinsCrystalsInfoPanel>().Owner().IsActive());
  visit->ExpectBalance();
}

TEST_F(GnomesSlotTest, AWalkEarnsWhatLiesOnItsWay) {
  const std::string map =
      R"([["pass","wall","s1","s2","s3"],["s4","s5","s6","s7","s8"],["s9","pass","pass","pass","pass"],["pass","pass","s3","pass","pass"],["pass","pass","pass","pass","pass"]])";
  // Six moves at rate 10 make 60, and the 50 belongs to the third move, onto the gem at [3, 2].
  // The last move leaves the board.
  Spin(
      R"(lose {"extra":{"gnomes.bonusGame":{"steps":[[2,4],[2,3],[3,3],[3,2],[3,1],[3,0],[3,-1]],"couldBe":[0,0,50,0,0,0],"reward":110,"extra":{"rate":10,"map":)" +
      map + "}}}}");
  auto& game = Find<GnomesBonusGame>();
  int64_t points = 0;
  visit->play = [&] {
    if (game.Owner().IsActive()) game.MakeStep();  // also while he runs
    points = std::max(points, game.pointsController->GetPoints());
  };
  ASSERT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(points, 110);
  visit->ExpectBalance();
}

// What can't be shown is paid all the same.
TEST_F(GnomesSlotTest, ABoardThatMakesNoSenseIsPaid) {
  // Two steps are enough, but a map of one cell fails the size check, so the game doesn't open and
  // the reward has to be paid without it.
  Spin(
      R"(lose {"extra":{"gnomes.bonusGame":{"steps":[[2,4],[2,3]],"couldBe":[],"reward":70,"extra":{"rate":1,"map":[["gold"]]}}}})");
  ASSERT_TRUE(visit->WaitUntilReady());
  EXPECT_NE(visit->game.world.TakeErrors(), "");
  EXPECT_FALSE(Find<GnomesBonusGame>().Owner().IsActive());
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::gnomes

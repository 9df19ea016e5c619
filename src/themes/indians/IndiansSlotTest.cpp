/*
 * Plays the Indians slot with spins whose extra fields bring on wolves, bison or the bonus game.
 * The tests touch wolves and beads either directly or from visit->play, which acts while the visit
 * runs on. Several inputs are deliberately malformed, and there the slot must become ready again;
 * for the bonus game the money must be right as well.
 */
#include <gtest/gtest.h>

#include "IndiansBonusGame.h"
#include "IndiansWolfWilds.h"
#include "engine/touch/Touches.h"
#include "slot_machine/reel_actions/CowboyRailItem.h"
#include "slot_machine/reel_actions/ExtraSpinActionCowboyTrains.h"
#include "themes/SlotVisit.h"

namespace themes::indians {
namespace {

struct IndiansSlotTest : SlotTest {
  IndiansSlotTest() : SlotTest("Indians") {}
  // True as soon as one item on the reels carries a rail that has turned wild.
  bool HasTrail() {
    return !visit->machine
                ->GetItems([](const app::IReelItem& icon) {
                  const auto trail = icon.GameObject().Get<slot_machine::CowboyRailItem>();
                  return trail && trail->IsWild();
                })
                .empty();
  }
};

TEST_F(IndiansSlotTest, WolvesShowTheirCoinsInTheServersOrder) {
  auto& wolves = Find<IndiansMainFeatureSpinParser>();
  Spin(R"({"with":"indians.wild"})");
  while (wolves.LitWilds().empty()) visit->Step();
  visit->game.world.Pass(10);
  EXPECT_FALSE(visit->IsReady()) << "nobody has touched them yet";
  const auto extra = visit->machine->LastSpinParameters()->Spin()->extra.GetObject("indians.wild");
  const auto rewards = extra.GetInt64Array("rewards");
  // Collect lights its wolves without pausing between them, so the list is complete as soon as it
  // is not empty.
  ASSERT_EQ(wolves.LitWilds().size(), rewards.size());
  for (size_t i = 0; i < rewards.size(); ++i) {
    // Touched from the last wolf to the first: with three rewards, wolves 2, 1 and 0 get rewards
    // 0, 1 and 2. This tells the order of touching from the order of the cells.
    const auto& icon = wolves.LitWilds()[rewards.size() - 1 - i];
    icon->Owner().Get<engine::TouchItem>()->Click();
    EXPECT_EQ(icon->coinsLabel->Text(), SlotVisit::Formatted(rewards[i]));
  }
  // The front wolf is touched last and so shows the last reward. Its label is kept because the
  // list is cleared at the end.
  const auto lastCoins = wolves.LitWilds().front()->coinsLabel;
  visit->game.world.Pass(1);
  EXPECT_TRUE(lastCoins && lastCoins->IsActiveAndEnabled()) << "they can be read";
  engine::Touches::Press(0, {});
  visit->game.world.Pass(0.5);
  EXPECT_TRUE(wolves.LitWilds().empty()) << "a tap ends it";
  EXPECT_TRUE(visit->WaitUntilReady());
  visit->ExpectBalance();
}

TEST_F(IndiansSlotTest, MoreCoinsThanWolvesHoldNobodyUp) {
  // The first case has a reward and no wolf, so the rewards are cut to none and there is nothing
  // to wait for. The second has a cell without a reward.
  for (const char* wild :
       {R"({"coordinates":[],"rewards":[500]})", R"({"coordinates":[[1,1]],"rewards":[]})"}) {
    Spin(std::string(R"(lose {"extra":{"indians.wild":)") + wild + "}}");
    if (std::string(wild).contains("[[")) visit->game.world.TakeErrors();  // that icon is no wolf
    EXPECT_TRUE(visit->WaitUntilReady()) << wild;
    visit->game.world.TakeErrors();
  }
}

TEST_F(IndiansSlotTest, ABisonLeavesWilds) {
  Spin(R"(lose {"with":"indians.bison"})");
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_TRUE(HasTrail());
  visit->ExpectBalance();
}

// The wolves themselves run here, so that the trail leads over them.
TEST_F(IndiansSlotTest, ABisonWaitsUntilTheWolvesHaveShownTheirCoins) {
  Find<slot_machine::ExtraSpinActionCowboyTrains>().leftToRigthTrainItemId = 9;
  auto& wolves = Find<IndiansMainFeatureSpinParser>();
  size_t touched = 0;
  visit->play = [&] {
    // One wolf per call, with the size read anew each time, since the list is empty before the
    // feature and after it.
    if (touched < wolves.LitWilds().size()) wolves.LitWilds()[touched++]->ClickOnWild();
  };
  Spin(R"({"with":"indians.wild","extra":{"indians.bison":[{}]}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_GE(touched, 2u);
  EXPECT_TRUE(HasTrail());
}

TEST_F(IndiansSlotTest, MatchesClimbThePole) {
  auto& game = Find<IndiansBonusGame>();
  // The points are couldBe at the number of matches: nine give index 9 and 10 points, two give 3,
  // none gives 1. The rows that are not played break a rule of Dreams::OnRead.
  const struct {
    const char* steps;
    int points;
    bool isPlayed;
  } cases[] = {
      {"true,true,true,true,true,true,true,true,true", 10, true},
      {"false,true,false,true,false,false", 3, true},
      {"false,false,false,false", 1, true},
      {"false,true,false,false,false,true", 0, false},  // the last one must be the miss
      {"true,false", 0, false},
      {"", 0, false},
  };
  for (const auto& [steps, points, isPlayed] : cases) {
    SCOPED_TRACE(steps);
    const int64_t money = visit->BackendsMoney();
    int bead = 0;
    bool wasSeen = false;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      wasSeen = true;
      // Tries beads 0 to 14, one per call; ClickOnSector ignores those that come after the last
      // step.
      if (bead < 15) game.ClickOnSector(bead++);
    };
    Spin(
        std::string(
            R"(lose {"extra":{"indians.bonusGame":{"reward":300,"couldBe":[1,2,3,4,5,6,7,8,9,10],"steps":[)") +
        steps + "]}}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(wasSeen, isPlayed);
    // Refused data must leave an error behind, and a game that was played must leave none.
    EXPECT_EQ(visit->game.world.TakeErrors().empty(), isPlayed);
    if (isPlayed) EXPECT_EQ(game.pointsController->GetPoints(), points);
    // The reward is paid whether or not the game could be shown: 300 less the bet of 10 makes 290.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 300);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::indians

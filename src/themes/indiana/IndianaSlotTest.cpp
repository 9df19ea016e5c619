/*
 * Plays the Indiana slot through scripted spins and checks the ladder, the choice of masks and the
 * bonus game. Where a test must watch or tap while the slot runs, it sets visit->play before
 * spinning. The bonus tests also compare the backend's money before and after, so that what is
 * shown and what is paid are both covered.
 */
#include <gtest/gtest.h>

#include <set>

#include "IndianaBonusGame.h"
#include "IndianaFreeSpinChoose.h"
#include "IndianaMultiplierCounter.h"
#include "themes/SlotVisit.h"

namespace themes::indiana {
namespace {

struct IndianaSlotTest : SlotTest {
  IndianaSlotTest() : SlotTest("Indiana", 6) {}
  const std::string& Total() { return Find<IndianaMultiplierCounter>().total->Value(); }
};

TEST_F(IndianaSlotTest, EachFallClimbsAStepOfTheLadder) {
  std::vector<std::string> totals;
  // Records a total only when it differs from the last one, so the list holds the changes and not
  // one entry per call.
  visit->play = [&] {
    if (totals.empty() || totals.back() != Total()) totals.push_back(Total());
  };
  SpinToEnd("respin");
  ASSERT_GE(totals.size(), 3u);
  EXPECT_EQ(totals[0], "x1");
  EXPECT_EQ(totals[1], "x2");
  EXPECT_EQ(totals.back(), "x1");
}

TEST_F(IndianaSlotTest, TheChosenMaskMultipliesTheLadder) {
  auto& masks = Find<IndianaFreeSpinChoose>();
  const auto& ladder = Find<IndianaMultiplierCounter>();
  std::set<std::string> tops;
  visit->play = [&] {
    if (masks.Owner().IsActive()) {
      // Of the three calls just the middle one may count: index 7 lies outside the options, and 0
      // comes after a mask has been taken.
      masks.MakeChoise(7);  // there is none
      masks.MakeChoise(2);
      masks.MakeChoise(0);  // too late
    }
    tops.insert(ladder.steps.back().number->Text());
  };
  SpinToEnd("free");
  // The loop gives up after 300 steps without failing by itself; the check of the free spins below
  // does that.
  for (int i = 0; i < 300 && visit->spins->free == 0; ++i) visit->Step();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_GE(visit->spins->free, 5);
  // The last step reads "x5" without a mask and 5 * 3 = "x15" with the one taken. Any other
  // multiplier would leave a further entry in the set.
  EXPECT_EQ(tops, (std::set<std::string>{"x5", "x15"}));
  EXPECT_EQ(ladder.steps.back().number->Text(), "x5");
  visit->ExpectBalance();
}

TEST_F(IndianaSlotTest, ThePlayerTakesTheNumberAtWhichHeStops) {
  auto& game = Find<IndianaBonusGame>();
  for (const int taps : {1, 3, 6}) {
    SCOPED_TRACE(taps);
    int tapped = 0;
    std::string shown;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      const bool canClaim = game.claimNowButton->IsActive();
      // The text may be empty between numbers, so the last one that could be read is kept.
      if (!game.number->Text().empty()) shown = game.number->Text();
      if (tapped == taps && canClaim) return game.Choose();
      // The first tap needs no claim button, the later ones wait for it. With taps = 3 there are
      // three pairs of MakeStep, then Choose; each pair counts as one tap.
      if (tapped < taps && (tapped == 0 || canClaim)) {
        game.MakeStep();
        game.MakeStep();  // a second tap
        ++tapped;
      }
    };
    const int64_t money = visit->BackendsMoney();
    SpinToEnd("choice");
    EXPECT_EQ(tapped, taps);
    EXPECT_EQ(game.pointsController->points->Text(), shown);
    // The bet costs 10 and the number counts ten times: a shown 5 must leave at least money - 10 +
    // 50.
    EXPECT_GE(visit->BackendsMoney(), money - 10 + std::stoi(shown) * 10) << "the reels may have won, too";
    visit->ExpectBalance();
  }
}

TEST_F(IndianaSlotTest, ThereAreAsManyTorchesAsSteps) {
  const int64_t money = visit->BackendsMoney();
  server.Switch(R"(set slots.Indiana.bonusGame {"picksLeft":1,"coins":0,"steps":[[3,30],[4,40],[5,50]]})");
  visit->Open();
  auto& game = Find<IndianaBonusGame>();
  size_t torches = 0;
  visit->play = [&] {
    if (!game.Owner().IsActive()) return;
    // Counted before MakeStep is called, and not again once torches have been found.
    if (torches == 0)
      torches = size_t(std::ranges::count_if(game.firePlaces,
                                             [](const auto& flame) { return flame->IsActiveInHierarchy(); }));
    game.MakeStep();
  };
  visit->game.world.Pass(5);
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(torches, 3u);
  // MakeStep is called throughout and Choose never, so the game runs to its last step, [5,50], and
  // 50 is paid.
  EXPECT_EQ(visit->BackendsMoney(), money + 50);
  visit->ExpectBalance();
}

TEST_F(IndianaSlotTest, AGameThatFitsNoRoomIsPaidAndTheSlotGoesOn) {
  const int64_t money = visit->BackendsMoney();
  // Seven steps are one more than the room can show. The payment expected below is the 30 of the
  // first step.
  server.Switch(R"(set slots.Indiana.bonusGame {"picksLeft":1,"coins":0,)"
                R"("steps":[[3,30],[4,40],[5,50],[6,60],[7,70],[8,80],[10,100]]})");
  visit->Open();
  visit->game.world.Pass(5);
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_NE(visit->game.world.TakeErrors(), "") << "the room has six torches";
  EXPECT_EQ(visit->BackendsMoney(), money + 30);
  SpinToEnd("lose");
  // The lost spin costs 10, so 30 - 10 = 20 remain of the gain.
  EXPECT_EQ(visit->BackendsMoney(), money + 20);
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::indiana

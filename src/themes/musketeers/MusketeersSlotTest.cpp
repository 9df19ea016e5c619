/*
 * Plays spins with scripted answers and checks the chest, the banners and the house of doors.
 * States that last only for a moment are looked at while the visit steps on; texts, points and
 * money are compared when it is ready again. The house is also given data that doesn't fit
 * together, which must be refused without harm to the balance.
 */
#include <gtest/gtest.h>

#include "MusketeersBannerAnim.h"
#include "MusketeersBonusGame.h"
#include "themes/SlotVisit.h"

namespace themes::musketeers {
namespace {

struct MusketeersSlotTest : SlotTest {
  MusketeersSlotTest() : SlotTest("Musketeers") {}
};

TEST_F(MusketeersSlotTest, TheChestHasWhatTheServerSays) {
  Spin(R"(lose {"extra":{"musketeers.chest":5000}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Find<MusketeersChest>().Text(), "5K");
  // Further spins may change the chest. Whatever it shows after them must be there again when the
  // slot is opened anew.
  for (int i = 0; i < 12; ++i) {
    Spin("lose");
    EXPECT_TRUE(visit->WaitUntilReady());
  }
  const auto saved = Find<MusketeersChest>().Text();
  EXPECT_NE(saved, "0");
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Find<MusketeersChest>().Text(), saved);
}

TEST_F(MusketeersSlotTest, BannersUnfoldOverWildReels) {
  const auto& banners = Find<MusketeersBannerAnim>().banners;
  const auto statesOf = [&] {
    std::set<std::string> states;
    for (const auto& banner : banners) states.insert(banner->CurrentState());
    return states;
  };
  int unfolded = 0;
  // The second series shows that the banners can start over after they were hidden.
  for (int series = 0; series < 2; ++series) {
    Spin("free");
    while (!visit->IsReady()) {
      // Adds 1 for each step in which at least one banner is unfolded, as the state passes before
      // the spins end.
      unfolded += statesOf().contains("Unfolded");
      visit->Step();
    }
    // A set with one entry means that all banners are in this state.
    EXPECT_EQ(statesOf(), std::set<std::string>{"Hidden"});
    visit->ExpectBalance();
  }
  EXPECT_GT(unfolded, 0);
  EXPECT_GT(visit->spins->respins, 0);
}

TEST_F(MusketeersSlotTest, StairsLeadUpToTheChest) {
  auto& game = Find<MusketeersBonusGame>();
  const std::string ground =
      R"([{"type":"money","value":2},{"type":"money","value":5},{"type":"stairs"},{"type":"soldier"},{"type":"chest"}])";
  const std::string first =
      R"([{"type":"soldier"},{"type":"stairs"},{"type":"money","value":3},{"type":"chest"}])";
  // The first two cases fit. The third climbs two stairs, which needs three floors, but has two;
  // the fourth has four doors on the ground floor instead of five; the last has no steps. Points
  // are the sum of the money steps: 5 + 2 = 7.
  const struct {
    std::string steps, floors;
    int points;
    bool isPlayed;
  } cases[] = {
      {R"({"type":"money","amount":2},{"type":"stairs"},{"type":"chest"})", ground + "," + first, 2, true},
      {R"({"type":"money","amount":5},{"type":"money","amount":2},{"type":"soldier"})", ground, 7, true},
      {R"({"type":"stairs"},{"type":"stairs"},{"type":"soldier"})", ground + "," + first, 0, false},
      {R"({"type":"soldier"})", first, 0, false},
      {"", ground, 0, false},
  };
  for (const auto& [steps, floors, points, isPlayed] : cases) {
    SCOPED_TRACE(steps);
    const int64_t money = visit->BackendsMoney();
    int door = 0;
    bool wasSeen = false;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      wasSeen = true;
      const auto floor = game.doorController->Owner().Find<slot_machine::ContainersBonusFloor>();
      // Clicks the doors in turn, and the counter runs on across floors: 6 on a floor with four
      // doors is door 2. Clicks during a step are ignored, so more of them than steps do no harm.
      if (floor)
        floor->containers[size_t(door++) % floor->containers.size()]
            ->Owner()
            .Get<engine::TouchItem>()
            ->Click();
    };
    Spin(R"(lose {"extra":{"musketeers.bonusGame":{"reward":350,"steps":[)" + steps + "],\"couldBe\":[" +
         floors + "]}}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(wasSeen, isPlayed);
    // Refused data must leave an error, and a game that is played must leave none.
    EXPECT_EQ(visit->game.world.TakeErrors().empty(), isPlayed);
    if (isPlayed) EXPECT_EQ(game.pointsController->GetPoints(), points);
    if (steps.contains("chest")) EXPECT_EQ(game.chest->Text(), "0");
    // The spin costs 10 and the reward is paid even if the house was refused, so the balance grows
    // by 340.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 350);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::musketeers

/*
 * Plays whole visits to the China slot with answers written out as JSON, and checks the icons,
 * plate, jackpot label and jar game in the scene. Where chance decides, as with the animal or the
 * multiplier, only the range or form of the result is tested.
 */
#include <gtest/gtest.h>

#include "ChinaBonusGame.h"
#include "ChinaFreeSpinsMultiplierExtraParser.h"
#include "ChinaJackpotParser.h"
#include "ExtraSpinActionChangeIcon.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "slot_machine/reels/Reel.h"
#include "themes/SlotVisit.h"

namespace themes::china {
namespace {

struct ChinaSlotTest : SlotTest {
  ChinaSlotTest() : SlotTest("China") {}
};

TEST_F(ChinaSlotTest, AnimalsTurnIntoSealsUntilTheReelsAreFast) {
  Spin(R"(lose {"extra":{"animals":[[0,0],[3,2]]}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  for (const app::ItemLocation cell : {app::ItemLocation(0, 0), {3, 2}})
    EXPECT_EQ(slot_machine::SlotMachineExtension::GetItem(*visit->machine, cell)->ItemId(), 10);

  // A strip of twenty 3s makes each changed row stand out.
  const slot_machine::Reel strip(std::make_shared<std::vector<int>>(20, 3));
  auto& thinner = Find<ChinaIconSubstitute>();
  thinner.SetupNotThinnableRegion(0, 1, 3);
  const auto changed = thinner.GetThinnedReel(strip, 0);
  // The region starts at 1 with 3 rows, and 3 more on each side give rows -2 to 6. Reading 11 rows
  // from -3 therefore shows nine seals between two untouched 3s.
  EXPECT_EQ(changed->GetItems(-3, 11), (std::vector<int>{3, 10, 10, 10, 10, 10, 10, 10, 10, 10, 3}));
  const int animal = Find<ChinaIconChanger>().TryFindSubstituteForItem(10);
  EXPECT_TRUE(animal >= 1 && animal <= 4) << animal;

  Spin("lose");
  EXPECT_TRUE(visit->WaitUntilReady());
  // The spin without animals has switched the change off, so the same region now keeps its 3s.
  EXPECT_EQ(thinner.GetThinnedReel(strip, 0)->GetItemIdByIndex(1), 3);
}

TEST_F(ChinaSlotTest, FreeSpinsShowTheirMultiplierAlsoAfterARestart) {
  Spin("free");
  while (visit->spins->free < 5) visit->Step();
  // Looks the parser up on each call, since the visit is opened anew between two of them.
  const auto shown = [&] { return Find<ChinaFreeSpinsMultiplierExtraParser>().multiplierLabel->Text(); };
  const std::string multiplier = shown();
  EXPECT_TRUE(multiplier.starts_with("x")) << multiplier;
  visit->Open();
  while (!visit->machine->HasConfiguration()) visit->Step();
  EXPECT_TRUE(shown().starts_with("x")) << shown();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(shown(), "");
  visit->ExpectBalance();
}

TEST_F(ChinaSlotTest, TheJackpotRunsUpAndIsCelebrated) {
  auto& jackpot = Find<ChinaJackpotParser>();
  EXPECT_EQ(jackpot.jackpotLabel->Value(), "5,000");
  Spin(R"(lose {"extra":{"bonus":6000}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  // The label runs for one second, so 1.2 seconds see it to its end.
  visit->game.world.Pass(1.2);
  EXPECT_EQ(jackpot.jackpotLabel->Value(), "6,000");
}

TEST_F(ChinaSlotTest, OneJarIsOpenedOnEachFloor) {
  struct Case {
    const char *name, *steps;
    int64_t reward;
    const char *points, *multiplier;
  };
  const std::string floor =
      R"([{"type":"money","amount":5},{"type":"all"},{"type":"money","amount":3},{"type":"Multiplier","amount":4},{"type":"collect"}])";
  auto& game = Find<ChinaBonusGame>();
  for (
      const auto& [name, steps, reward, points, multiplier] : {
          // Jar 1 is picked on every floor. The first step gives 5, "ALL" adds the missed 5 and 3
          // for 13 points, and the multiplier makes it 4; at a bet of 10 that is 13 * 4 * 10 =
          // 520.
          Case{"all", R"([{"type":"money","amount":5},{"type":"ALL"},{"type":"multiplier","amount":4}])", 520,
               "13", "4"},
          Case{"end", R"([{"type":"collect"}])", 0, "0", "1"},
          Case{
              "more than floors",
              R"([{"type":"money","amount":5},{"type":"money","amount":5},{"type":"money","amount":5},{"type":"money","amount":5},{"type":"money","amount":5}])",
              250, "20", "1"},
          Case{"none", "[]", 70, "0", "1"},
      }) {
    SCOPED_TRACE(name);
    const int64_t money = visit->BackendsMoney();
    visit->play = [&] {
      if (game.Owner().IsActive()) game.OpenContainer(1);
    };
    std::string floors = floor;
    // Three copies more make four floors. In the case with five steps only four are played, hence
    // 20 points, though the reward of 250 is paid in full.
    for (int i = 0; i < 3; ++i) floors += "," + floor;
    Spin(std::string(R"(lose {"extra":{"china.bonusGame":{"reward":)") + std::to_string(reward) +
         R"(,"steps":)" + steps + R"(,"couldBe":[)" + floors + "]}}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(game.pointsController->points->Text(), points);
    EXPECT_EQ(game.pointsController->multiplier->Text(), multiplier);
    // The spin costs 10, and the reward is paid even when there were no steps to play.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + reward);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::china

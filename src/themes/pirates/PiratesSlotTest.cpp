/*
 * Checks the respin counter and the dice game of the Pirates machine through whole spins. The
 * first test samples the lit panel at every step of the visit and compares the climb with the
 * number of respins that the backend counted. The second sends maps and dice throws, lets the play
 * callback make the steps, and compares position, points and money.
 */
#include <gtest/gtest.h>

#include "slot_machine/bonus/PiratesBonusGame.h"
#include "slot_machine/reel_actions/PiratesFreeSpinCounter.h"
#include "themes/SlotVisit.h"

namespace themes::pirates {
namespace {

using slot_machine::PiratesBonusGame;
using slot_machine::PiratesFreeSpinCounter;

struct PiratesSlotTest : SlotTest {
  PiratesSlotTest() : SlotTest("Pirates") {}
};

TEST_F(PiratesSlotTest, EachWinInARowClimbsTheMast) {
  const auto& panels = Find<PiratesFreeSpinCounter>().panels;
  std::vector<int> values;
  for (const auto& panel : panels) values.push_back(panel->Value());
  EXPECT_EQ(values, (std::vector{0, 0, 3, 5, 10}));
  // Steps count from 1, and 0 means that no panel is lit.
  const auto litStep = [&] {
    const auto lit = std::ranges::find_if(panels, [](const auto& panel) { return panel->IsLit(); });
    return lit == panels.end() ? 0 : lit - panels.begin() + 1;
  };

  size_t longest = 0;
  for (int i = 0; i < 12; ++i) {
    const int respins = visit->spins->respins;
    Spin("respin");
    std::vector<int64_t> seen;
    while (!visit->IsReady() && seen.size() < 100) {
      // Only a change is noted, so a panel that stays lit over many steps of the visit counts
      // once.
      if (litStep() > 0 && (seen.empty() || seen.back() != litStep())) seen.push_back(litStep());
      visit->Step();
    }
    // A spin that brought free spins ends the loop before its respins are compared.
    if (visit->spins->free > 0) break;
    // One panel for each respin, up to the five there are: seven respins would still light five.
    ASSERT_EQ(int(seen.size()), std::min(visit->spins->respins - respins, 5));
    for (size_t step = 0; step < seen.size(); ++step) EXPECT_EQ(seen[step], int64_t(step + 1));
    longest = std::max(longest, seen.size());
    EXPECT_EQ(litStep(), 0);
    visit->ExpectBalance();
  }
  // At least one spin must have climbed past the first panel, or the order was never tested.
  EXPECT_GT(longest, 1);
}

TEST_F(PiratesSlotTest, TheShipSailsByDiceToTheChest) {
  auto& game = Find<PiratesBonusGame>();
  const std::string point = R"({"money":0,"attempt":false})";
  const auto mapOf = [&](size_t points) {
    std::string map;
    // Point 3 holds money, point 5 an attempt, and the others nothing.
    for (size_t i = 0; i < points; ++i)
      map += (i ? "," : "") + (i == 3   ? std::string(R"({"money":4})")
                               : i == 5 ? R"({"attempt":true})"
                                        : point);
    return map;
  };
  // The expected find is the sum of the dice and the money where the ship lands: 3 and 2 with the
  // 4 on point 3 make 9, while a throw of 4 passes that point and finds 4. Short of the chest the
  // win is the find times the bet of 10; at the chest it is the whole reward.
  const struct {
    const char* steps;
    size_t points, end;
    int64_t found, win;
  } cases[] = {
      {"3,2", 17, 5, 9, 90}, {"6,6,6", 17, 17, 18, 500},  // the chest has the rest
      {"4", 17, 4, 4, 40},   {"2,4", 5, 5, 6, 500},       // a short way
      {"", 17, 0, 0, 0},     {"4", 18, 0, 0, 0},          // too long for the room: nothing is shown
  };
  for (const auto& [steps, points, end, found, win] : cases) {
    SCOPED_TRACE(testing::Message() << steps << " on " << points);
    const int64_t money = visit->BackendsMoney();
    visit->play = [&] {
      if (game.Owner().IsActive()) game.MakeStep();
    };
    Spin(R"(lose {"extra":{"pirates.bonusGame":{"reward":500,"position":0,"steps":[)" + std::string(steps) +
         "],\"map\":[" + mapOf(points) + "]}}}");
    EXPECT_TRUE(visit->WaitUntilReady());
    if (points <= 17) {
      EXPECT_TRUE(visit->game.world.TakeErrors().empty());
      EXPECT_EQ(game.Position(), end);
      EXPECT_EQ(game.pointsController->GetPoints(), found);
      EXPECT_EQ(game.pointsController->win->Text(), SlotVisit::Formatted(win));
    } else {
      EXPECT_FALSE(visit->game.world.TakeErrors().empty());
    }
    // The reward is paid in every case, even if the ship stops early or the game isn't shown.
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + 500);
    visit->ExpectBalance();
  }
}

}  // namespace
}  // namespace themes::pirates

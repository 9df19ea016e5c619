/*
 * Plays whole spins on the Vampire machine, scripted by the string given to SpinToEnd, and checks
 * the wheel game, the guess between bat and wolf, and the free spins. While a spin runs, the hook
 * visit->play taps and notes what is on show; afterwards the notes are compared with the expected
 * values. The hooks write into locals of their test by reference, so each one is set anew before
 * the spin that uses it.
 */
#include <gtest/gtest.h>

#include <set>

#include "VampireBonusGame.h"
#include "VampireExtraRewardChoose.h"
#include "VampireFreeSpeensExtra.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "themes/SlotVisit.h"

namespace themes::vampire {
namespace {

struct VampireSlotTest : SlotTest {
  VampireSlotTest() : SlotTest("Vampire", 9) {}
  std::set<int> ShownIcons() {
    std::set<int> ids;
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row) ids.insert(visit->machine->GetItem({reel, row})->ItemId());
    return ids;
  }
};

// The wheel stands at a multiple of its sectors' size.
TEST_F(VampireSlotTest, TheWheelStopsAtTheChosenOnesSectorUntilTheLastTurn) {
  // The value at index i of "couldBe" has the sectors 2i and 2i + 1. With trustsBat the even one
  // is expected, without it the odd one, and the last turn swaps them: 10 has index 4, so the
  // first row ends at 9 and not at 8. In [6] the first turn is also the last, hence 5 and not 4.
  const struct {
    std::string steps, values;
    bool trustsBat;
    std::vector<int> sectors;
    std::string found;
    bool fails = false;
  } cases[] = {{"[2,4,6,8,10]", "[2,4,6,8,10]", true, {0, 2, 4, 6, 9}, "30"},
               {"[2,4,6,8,10]", "[2,4,6,8,10]", false, {1, 3, 5, 7, 8}, "30"},
               {"[6]", "[2,4,6,8,10]", true, {5}, "6"},
               {"[7]", "[2,4,6,8,10]", false, {0}, "7"},
               {"[]", "[2,4,6,8,10]", true, {}, "0"},
               {"[2]", "[2,4,6,8]", true, {}, "0", true},
               {"[2,2,2,2,2,2]", "[2,4,6,8,10]", true, {}, "0", true}};
  auto& game = Find<VampireBonusGame>();
  for (const auto& [steps, values, trustsBat, sectors, found, fails] : cases) {
    SCOPED_TRACE(steps + values);
    std::vector<int> stops;
    visit->play = [&] {
      if (!game.Owner().IsActive()) return;
      if (game.chooseWindow->IsActive()) {
        game.Choose(trustsBat);
        game.Choose(!trustsBat);  // a second tap
      }
      const auto light = game.sectorAnimator->CurrentState();
      const bool stands = light == "bonus_slot_win" || light == "bonus_slot_lose";
      // A sector is 36 degrees wide, and % 10 makes a full turn of 360 sector 0 again.
      const int sector = int(std::lround(game.wheelRotator->Owner().transform.Angle() / 36)) % 10;
      // The hook can meet the same standing wheel many times, so a stop is noted only when the
      // sector differs from the last one.
      if (stands && (stops.empty() || stops.back() != sector)) stops.push_back(sector);
    };
    const int64_t money = visit->BackendsMoney();
    SpinToEnd(R"(lose {"extra":{"werewolfAndVampire.bonusGame":{"steps":)" + steps + R"(,"couldBe":)" +
              values + R"(,"reward":300}}})");
    // The server's reward is what counts, 300 less 10 for the spin, even where the steps add up to
    // 30 or are refused.
    EXPECT_EQ(visit->BackendsMoney(), money + 290);
    visit->ExpectBalance();
    EXPECT_EQ(stops, sectors);
    if (!fails) EXPECT_EQ(game.pointsController->points->Text(), found);
    const auto errors = visit->game.world.TakeErrors();
    EXPECT_EQ(errors != "", fails) << errors;
  }
}

TEST_F(VampireSlotTest, TheGuessShowsWhatTheServerHasDecided) {
  const struct {
    // Below zero the guess was wrong: the side that was not picked shows 1,200, and the spin costs
    // its 10 and no more.
    int64_t reward;
    std::string picked, other;
  } cases[] = {{1200, "1,200", "0"}, {-1200, "0", "1,200"}, {0, "0", "0"}};
  auto& window = Find<VampireChooseWindow>();
  for (const auto& [reward, picked, other] : cases) {
    SCOPED_TRACE(reward);
    const int64_t money = visit->BackendsMoney();
    std::string bat, wolf;
    visit->play = [&] {
      if (!window.Owner().IsActive()) return;
      window.Choose(false);
      window.Choose(true);  // too late
      bat = window.vampireSide.rewardLabels[0]->Text();
      wolf = window.werewolfSide.rewardLabels[0]->Text();
    };
    SpinToEnd(R"(lose {"extra":{"werewolfAndVampire.extraReward":)" + std::to_string(reward) + "}}");
    EXPECT_EQ(wolf, picked);
    EXPECT_EQ(bat, other);
    EXPECT_EQ(visit->BackendsMoney(), money - 10 + std::max<int64_t>(0, reward));
    visit->ExpectBalance();
  }
}

TEST_F(VampireSlotTest, InFreeSpinsOneOfTheTwoHasBurningEyes) {
  auto& night = *Find<VampireFreeSpeensExtra>().animator;
  std::set<std::string> lights;
  std::set<int> icons;
  visit->play = [&] {
    lights.insert(night.CurrentState());
    icons.merge(ShownIcons());
  };
  SpinToEnd("free");
  const bool isBlue = lights.contains("Wolf");
  // The test does not fix who is drawn, so it asks for exactly one of the two lights, and then for
  // the icon that goes with it: 17 with "Wolf", 16 with "Bat".
  EXPECT_NE(isBlue, lights.contains("Bat"));
  EXPECT_TRUE(icons.contains(isBlue ? 17 : 16));
  EXPECT_FALSE(icons.contains(isBlue ? 16 : 17));
  EXPECT_EQ(night.CurrentState(), "Calm");
}

}  // namespace
}  // namespace themes::vampire

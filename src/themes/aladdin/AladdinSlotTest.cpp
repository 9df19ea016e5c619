/*
 * Plays the dice game of this slot with a scripted map and checks the order of the animation
 * states and the final place.
 */
#include "slot_machine/bonus/PiratesBonusGame.h"
#include "slot_machine/reel_actions/PiratesFreeSpinCounter.h"
#include "themes/SlotVisit.h"

namespace themes::aladdin {
namespace {

struct AladdinSlotTest : SlotTest {
  AladdinSlotTest() : SlotTest("Aladdin") {}
};

// What the bazaar shares with the deck of the pirates is tested there.
TEST_F(AladdinSlotTest, OneMoreThrowMakesTheDiceJump) {
  EXPECT_EQ(Find<slot_machine::PiratesFreeSpinCounter>().panels.back()->Value(), 12);

  auto& game = Find<slot_machine::PiratesBonusGame>();
  std::string states;
  visit->play = [&] {
    if (!game.Owner().IsActive()) return;
    game.MakeStep();
    // Polled again and again, so a state is noted only when it differs from the last one.
    if (const auto& now = game.diceScatter->animator->CurrentState(); !states.ends_with(now + " "))
      states += now + " ";
  };
  std::string map = R"({"money":0})";
  // Twenty cells, of which cell 2 grants another throw: the first step of 2 lands there, and the
  // next of 3 ends on 5.
  for (int i = 1; i < 20; ++i) map += i == 2 ? R"(,{"attempt":true})" : R"(,{"money":0})";
  SpinToEnd(R"(lose {"extra":{"pirates.bonusGame":{"reward":50,"steps":[2,3],"map":[)" + map + "]}}}");
  EXPECT_EQ(states, "Waiting Roll Waiting Impact Roll Waiting ");
  EXPECT_EQ(game.Position(), 5);
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::aladdin

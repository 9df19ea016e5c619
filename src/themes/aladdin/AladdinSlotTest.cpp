#include <gtest/gtest.h>

#include "slot_machine/bonus/PiratesBonusGame.h"
#include "slot_machine/reel_actions/PiratesFreeSpinCounter.h"
#include "themes/SlotVisit.h"

namespace themes::aladdin {
namespace {

// What the bazaar shares with the deck of the pirates is tested there.
TEST(AladdinSlotTest, OneMoreThrowMakesTheDiceJump) {
  backend::Server server{{.seed = 5}};
  server.Switch("set exp 100000000");
  SlotVisit visit(server, "Aladdin");
  ASSERT_TRUE(visit.WaitUntilReady());
  const auto& scene = visit.game.world.Root();
  EXPECT_EQ(scene.Find<slot_machine::PiratesFreeSpinCounter>()->panels.back()->Value(), 12);

  auto& game = *scene.Find<slot_machine::PiratesBonusGame>(engine::SceneObject::Among::All);
  std::string states;
  visit.play = [&] {
    if (!game.Owner().IsActive()) return;
    game.MakeStep();
    if (const auto& now = game.diceScatter->animator->CurrentState(); !states.ends_with(now + " "))
      states += now + " ";
  };
  std::string map = R"({"money":0})";
  for (int i = 1; i < 20; ++i) map += i == 2 ? R"(,{"attempt":true})" : R"(,{"money":0})";
  server.Switch(R"(next Aladdin lose {"extra":{"pirates.bonusGame":{"reward":50,"steps":[2,3],"map":[)" +
                map + "]}}}");
  visit.display->Spin();
  visit.game.world.Step(0.1);
  EXPECT_TRUE(visit.WaitUntilReady());
  EXPECT_EQ(states, "Waiting Roll Waiting Impact Roll Waiting ");
  EXPECT_EQ(game.Position(), 5);
  visit.ExpectBalance();
}

}  // namespace
}  // namespace themes::aladdin

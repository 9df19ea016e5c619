/*
 * Checks the jackpot event at two levels. The first test reads a configuration from JSON and
 * follows an amount over time without a server. The others share a fixture that sets up a running
 * event on a local server and then brings a player into a slot; they check the icon, the bets and
 * the news of winners, and End() finishes the event in the middle of a visit.
 */
#include "JackpotEvent.h"
#include "JackpotEventInSlot.h"
#include "slot_machine/actions/IJackpotEvent.h"
#include "themes/SlotVisit.h"

namespace events::jackpot_event {
namespace {

using framework::JsonObject;

TEST(JackpotEventDataTest, GrowsFromTheLastHitOn) {
  engine::TestWorld world;
  const auto config = JsonObject(R"({"endIn": 100, "jackpotBets": [10], "jackpots": [
        {"type": "grand", "slot": "Aqua", "moneyInit": 1030},
        {"type": "major", "slot": "Starter", "moneyInit": 1030},
        {"type": "unheard of", "slot": "Starter", "moneyInit": 1000, "moneyForSecond": 3, "secondsFromLastHit": 10}]})")
                          .ToObject<JackpotEventConfig>();
  const auto jackpots = config.GetJackpotsForSlot("Starter");
  ASSERT_EQ(jackpots.size(), 2);
  EXPECT_EQ(jackpots[0]->type, Tier::minor) << "the smallest first, and what isn't known is small";
  EXPECT_EQ(jackpots[0]->Amount(), 1030);
  // Both stand at 1030: the minor one through 1000 + 3 * 10, the grand one from its start. The
  // minor one comes first after sorting.
  EXPECT_EQ(config.GetMaxJackpot(), jackpots[0]) << "the first of equal ones";
  // Only the 10 whole seconds count, so 30 is added.
  world.Pass(10.5);
  EXPECT_EQ(jackpots[0]->Amount(), 1060);
  EXPECT_TRUE(config.GetJackpotsForSlot("Classic").empty());
}

// A player in the first slot, which has a jackpot of an hour's event, on the real local server.
struct JackpotEventTest : testing::Test {
  backend::Server server{{.seed = 3}};
  std::optional<themes::SlotVisit> visit;

  JackpotEventTest() {
    server.Switch("set level 9");
    server.Switch("set money 1000000");
    server.Switch(
        R"(set running.jackpotEvent {"endAt": 99999999999, "topBet": 100, "ownBet": 5, "hasPlayed": true, "slots": {"Starter": {"minor": 0}}})");
    // The event and the player's money are set before the visit, so the slot starts with them.
    visit.emplace(server, "Starter");
    EXPECT_TRUE(visit->WaitUntilReady());
  }
  ~JackpotEventTest() { visit->game.world.TakeErrors(); }  // the test's server hasn't got all bundles
  JackpotEvent& Event() { return TheEvent(); }
  // The server's switch alone changes nothing for the player: the configuration is asked for
  // again, and a second passes for the reply and the tasks that wait on it.
  void End() {
    server.Switch("set running.jackpotEvent.endAt 0");
    Event().RequestConfig();
    visit->game.world.Pass(1);
  }
};

TEST_F(JackpotEventTest, ItsIconRushesByWhereTheBetCanWin) {
  auto& changer = visit->game.world.scenes.Active().AddChild("changer").Add<JackpotEventIconChanger>();
  // One step lets the changer's OnStart find the machine before it is asked for icons.
  visit->game.world.Step(0.1);
  const auto shown = [&](int icon) { return changer.TryFindSubstituteForItem(icon); };
  EXPECT_EQ(shown(8), 8) << "the bet is too low";
  visit->machine->SetBet(100);
  EXPECT_EQ(shown(8), 300);
  EXPECT_EQ(shown(300), 8);
  EXPECT_EQ(shown(7), 7);

  // The bet is still 100 here, so only the free spins can keep the icon away.
  server.Switch("next Starter free");
  visit->display->Spin();
  while (visit->spins->free < 1) visit->Step();
  EXPECT_EQ(shown(8), 8) << "free spins go on as they are";
  ASSERT_TRUE(visit->WaitUntilReady());
  visit->ExpectBalance();
  End();
  EXPECT_EQ(shown(8), 8);
}

TEST_F(JackpotEventTest, TheSlotHasItsBetsAsLongAsItRuns) {
  const auto jackpots = slot_machine::IJackpotEvent::Current().JackpotsOf("Starter");
  ASSERT_EQ(jackpots.size(), 1);
  visit->machine->SetBet(100);
  EXPECT_EQ(visit->machine->CurrentBetForLine(), 100);
  End();
  EXPECT_TRUE(slot_machine::IJackpotEvent::Current().JackpotsOf("Starter").empty());
  EXPECT_GT(jackpots[0]->Amount(), 0) << "who holds one may go on reading it";
  // TakeBackBets has turned 100 into the ownBet of the fixture.
  EXPECT_EQ(visit->machine->CurrentBetForLine(), 5) << "the player's own";
  visit->machine->SetBet(100);
  // Without the event's bets, 100 can't be had any more and the machine settles on 50.
  EXPECT_EQ(visit->machine->CurrentBetForLine(), 50);
}

TEST_F(JackpotEventTest, TellsOnceOfEachWinOfAnother) {
  EXPECT_TRUE(Event().PopJackpotsToShow().empty());
  server.Switch("set running.jackpotEvent.winner 12");
  // The same winner is sent twice: the first call has one piece of news, the second has none.
  for (const size_t news : {1, 0}) {
    Event().RequestConfig();
    visit->game.world.Pass(1);
    EXPECT_EQ(Event().PopJackpotsToShow().size(), news);
  }
}

}  // namespace
}  // namespace events::jackpot_event

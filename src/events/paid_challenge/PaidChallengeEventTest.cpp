/*
 * Checks how the state of the paid challenge is read, and how the event behaves against a local
 * server. The first test reads configurations from text and needs a world just for its clock. The
 * others switch the server, ask for the state and let half a second pass for the answer before
 * they look.
 */
#include <gtest/gtest.h>

#include "PaidChallengeEvent.h"
#include "app/services/TestGame.h"
#include "engine/TestWorld.h"

namespace events::paid_challenge {
namespace {

using framework::JsonObject;

std::string Step(int id, bool isActive, int64_t money, int64_t gold) {
  // The gold stands first, so that a reader going by order instead of "paid" would fail. Eightfold
  // experience is in the gold alone, and the collection in the common reward alone.
  return fmt::format(
      R"({{"id":{},"type":"handler_spin","goal":10,"isActive":{},"reward":[{{"paid":2,"money":{},"x8Exp":60}},{{"paid":0,"money":{},"col":1}}]}})",
      id, isActive, gold, money);
}
// What is added follows the closed map, so it has to begin with a comma.
JsonObject Config(const std::string& steps, const std::string& more = "") {
  return JsonObject(R"({"name":"Beacon","endIn":500,"map":[)" + steps + "]" + more + "}");
}

TEST(PaidChallengeEventTest, KnowsWhereThePlayerStandsAndWhatTheyGet) {
  const engine::TestWorld world;  // for the clock
  const std::string first = Step(1, false, 1, 10);
  const auto begin = Config(first + "," + first).ToObject<PaidChallengeEventConfig>();
  EXPECT_EQ(begin.CurrentStep(), 0u) << "where none is active";
  EXPECT_TRUE(begin.GetPrevGoldRewards().All().empty());

  const std::string steps = first + "," + Step(2, false, 2, 20) + "," + Step(3, true, 3, 30);
  const auto free = Config(steps).ToObject<PaidChallengeEventConfig>();
  EXPECT_EQ(free.CurrentStep(), 2u);
  EXPECT_TRUE(free.IsOnLastStep());
  // Steps 0 and 1 are behind the player: 10 + 20 of money, and twice 60 seconds.
  EXPECT_EQ(free.GetPrevGoldRewards().money, 30);
  EXPECT_EQ(free.GetPrevGoldRewards().x8Exp, 120);
  const auto done = Config(steps, R"(,"isComplete":true)").ToObject<PaidChallengeEventConfig>();
  EXPECT_EQ(done.GetPrevGoldRewards().money, 60) << "the last step is behind the player, too";
  EXPECT_EQ(free.StepReward().money, 3);
  EXPECT_EQ(free.StepReward().x8Exp, 0);
  const auto paid = Config(steps, R"(,"isPaid":true)").ToObject<PaidChallengeEventConfig>();
  // With the key both rewards of the third step are added: 3 + 30. The collection stays 1, as the
  // gold has none.
  EXPECT_EQ(paid.StepReward().money, 33);
  EXPECT_EQ(paid.StepReward().collections, 1);

  // A map without steps is refused, and an entry that can't be read as a step fails the whole
  // configuration.
  EXPECT_THROW(Config("").ToObject<PaidChallengeEventConfig>(), framework::ArgumentError);
  EXPECT_THROW(Config(R"({"type":"handler_nothing"})").ToObject<PaidChallengeEventConfig>(),
               framework::Error);
}

TEST(PaidChallengeEventTest, ASpinMayTellOfTheCurrentStepAlone) {
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  server.Switch("set events.paidChallenge 3600");
  auto& event = TheEvent();
  event.RequestConfig();
  game.world.Pass(0.5);
  ASSERT_TRUE(event.Running());
  const size_t count = event.Now().map.size();
  // The map holds one step with an id of its own, by which the merged step is recognised
  // afterwards.
  const JsonObject news(R"({"config":{"name":"Beacon","endIn":500,"map":[)" + Step(77, true, 1, 10) + "]}}");
  event.OnSpinStart();
  event.OnSpinNews({news});
  EXPECT_EQ(event.Now().map.size(), count);
  EXPECT_EQ(event.Now().Quest().id, 77);
  EXPECT_EQ(event.Now().CurrentStep(), 0u);

  // Once the state is old, the same news must not be merged. It leads to a request, and until that
  // is answered the state stays old.
  event.MarkAsOld();
  event.OnSpinStart();
  event.OnSpinNews({news});
  EXPECT_TRUE(event.IsOld()) << "the other steps may have changed";
  game.world.Pass(0.5);
  EXPECT_FALSE(event.IsOld());
  // The answer has brought the server's own step in place of the 77.
  EXPECT_NE(event.Now().Quest().id, 77);
}

TEST(PaidChallengeEventTest, OnlyATaskThatIsDoneHandsSomethingOver) {
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  // Changes the server, asks anew and waits. The event wants to open in both cases; just the
  // reason differs.
  const auto handsOver = [&](const char* change) {
    server.Switch(change);
    TheEvent().RequestConfig();
    game.world.Pass(0.5);
    EXPECT_TRUE(TheEvent().WantsToOpen());
    return TheEvent().HandsOver();
  };
  EXPECT_FALSE(handsOver("set events.paidChallenge 3600")) << "a task waits to be begun";
  // Progress has reached the goal of 20, so the task is finished while its reward still waits.
  EXPECT_TRUE(handsOver(
      R"(set running.paidChallenge.task {"id":1,"deed":0,"goal":20,"progress":20,"started":true})"));
}

}  // namespace
}  // namespace events::paid_challenge

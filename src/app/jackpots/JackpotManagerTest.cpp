/*
 * Checks the growth of a single jackpot by a test clock, and the manager against a backend that
 * runs within the test. The manager's tests either let time pass, so that its own loop asks, or
 * hand it made-up replies through OnGetConfig. Those replies all concern one slot, as the wins are
 * remembered by slot.
 */
#include "JackpotManager.h"
#include "app/player/UserServices.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/services/TestGame.h"

namespace app {
namespace {

// A jackpot that the server told as 1,000,000, and what the player sees some seconds after the next answer.
struct Growth {
  // The seconds are counted from the jackpot's creation, and secondsAfter from the answer.
  double secondsToAnswer;
  int64_t answer;
  double secondsAfter;
  int64_t shown;
};

// In the first case 20 seconds at 2 coins give 40. In the last, the fall brings back the assumed
// speed and starts the time anew, so only the last 10 seconds count.
TEST(JackpotDataTest, GrowsAsItDidBefore) {
  for (const Growth& each : {Growth{10, 1'000'000, 10, 1'000'040},  // no news: by some coins a second
                             Growth{10, 1'007'200, 10, 1'007'240},  // 7200 an hour are 2 a second
                             Growth{10, 1'003'599, 10, 1'003'599},  // less than one a second
                             Growth{10, 500'000, 10, 500'020}}) {   // somebody has won it
    engine::TestWorld world;
    JackpotData jackpot;
    jackpot.serverAmount = 1'000'000;
    world.Pass(each.secondsToAnswer);
    EXPECT_EQ(jackpot.Amount(), 1'000'020);
    JackpotData news;
    news.serverAmount = each.answer;
    jackpot.UpdateData(news);
    world.Pass(each.secondsAfter);
    EXPECT_EQ(jackpot.Amount(), each.shown);
  }
}

struct JackpotManagerTest : testing::Test {
  backend::Server server{{.seed = 1, .slots = "content/slots"}};
  // The order matters: the game needs the server, and the manager below is found only once the
  // game has made its services.
  TestGame game{server};
  JackpotManager& manager = *ServiceProvider::jackpotManager;
  ~JackpotManagerTest() { game.world.TakeErrors(); }

  static framework::JsonObject Won(int64_t winner, const std::string& name) {
    return framework::JsonObject(
        R"({"configuration": [{"slot": "RuzuDerUda", "amount": 5, "win": {"amount": 7, "winnerId": )" +
        std::to_string(winner) + R"(, "winner": {"name": ")" + name + R"("}}}]})");
  }
  std::vector<std::string> Winners() {
    std::vector<std::string> names;
    // This takes the wins out of the manager, so each call lists just those since the last.
    for (const auto& jackpot : manager.PopJackpotsToShow())
      names.push_back(jackpot->Winner()->winnerData->name);
    return names;
  }
};

TEST_F(JackpotManagerTest, AsksAgainAlsoAfterAFailure) {
  game.world.Pass(1);
  EXPECT_FALSE(manager.GetInfo("Starter"));
  const auto jackpot = manager.GetInfo("RuzuDerUda");
  ASSERT_TRUE(jackpot);
  const int64_t before = jackpot->Amount();
  server.Switch("fail jackpot.configuration 500");
  game.world.Pass(20);
  server.Switch("ok");
  game.world.Pass(20);
  // Forty seconds at the assumed 2 coins would add 80, so a rise this large must come from a new
  // answer, seen through the pointer taken before the failure.
  EXPECT_GT(jackpot->Amount(), before + 5000) << "it is the same record";
}

TEST_F(JackpotManagerTest, TellsOnceOfEachWinOfAnother) {
  int told = 0;
  const engine::Connection win = ServiceProvider::globalEvents->OnJackpotWin.Connect([&] { ++told; });
  const auto answer = [&](int64_t winner, const std::string& name) {
    manager.OnGetConfig(Won(winner, name));
  };
  // The event may come many times while the win waits, hence no exact count below, but the list
  // holds it once.
  for (int i = 0; i < 100; ++i) answer(11, "Nina");  // the server may repeat itself
  EXPECT_GT(told, 0);
  EXPECT_EQ(Winners(), std::vector<std::string>{"Nina"});
  answer(11, "Nina");
  // The player's own win must not be queued.
  answer(ServiceProvider::userServices->CurrentProfile().id, "You");
  EXPECT_EQ(Winners(), std::vector<std::string>());
  answer(12, "Oleg");
  answer(13, "Vera");
  EXPECT_EQ(Winners(), std::vector<std::string>{"Vera"}) << "of each slot the latest";

  // It has no jackpots or wins of its own yet, but shares the stored preferences, which already
  // hold Vera's win.
  JackpotManager nextStart(*ServiceProvider::serverConnection);
  nextStart.OnGetConfig(Won(13, "Vera"));
  EXPECT_TRUE(nextStart.PopJackpotsToShow().empty()) << "it is old news by then";
}

}  // namespace
}  // namespace app

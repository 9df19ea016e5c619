/*
 * Plays the holiday event against a local server and compares the coins the client shows with
 * those the server has booked. The fixture sets up the server's side by text commands, then asks
 * for the state anew and moves the game's time by hand, as nothing arrives without it. The tests
 * cover long play, the choice of tabs, failed or lost answers and a player who leaves early. Two
 * more need no server and check merging and the refusal of bad records.
 */
#include <gtest/gtest.h>

#include "HolidayEventsPresenter.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"

namespace events::holiday {

namespace {

using enum app::ResourceType;

// The event on the real local server, for an hour.
struct HolidayTest : testing::Test {
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  HolidayEventsPresenter& holiday = TheEvent();
  int throws = 0, chests = 0;

  HolidayTest() {
    server.Switch("set events.holiday 3600");
    Refresh();
  }
  ~HolidayTest() { game.world.TakeErrors(); }

  void Refresh() {
    holiday.RequestConfig();
    game.world.Pass(0.5);
  }
  // The server numbers the tabs from 1, so ++tab comes before the number is used. The client knows
  // the new counts only after Refresh.
  void SetSpins(int first, int second, int third) {
    int tab = 0;
    for (const int spins : {first, second, third})
      server.Switch("set running.holiday.spins." + std::to_string(++tab) + " " + std::to_string(spins));
    Refresh();
  }
  // Gives up after 1000 steps of 0.02, or 20 seconds of game time, so that a command that never
  // ends can't hang the test.
  void PassUntilDone() {
    for (int i = 0; i < 1000 && holiday.IsBusy(); ++i) game.world.Step(0.02);
  }
  // The balance shows the coins once they have landed.
  engine::Task<> Roll() {
    const int64_t before = Shown();
    const auto result = co_await holiday.RollDice();
    if (!result) co_return;
    ++throws;
    chests += result->chestReward > 0;
    // The throw has been answered, but its coins must not show before Arrive.
    EXPECT_EQ(Shown(), before);
    result->rewards->Arrive();
    EXPECT_EQ(Shown(), before + result->money + result->chestReward);
  }
  static int64_t Shown() { return app::ServiceProvider::userServices->CurrentProfile().money; }
  // Has the profile sent anew, so the number is the server's and not what the client has added up
  // itself.
  int64_t Booked() {
    app::ServiceProvider::userServices->RequestUserData();
    game.world.Pass(0.5);
    return Shown();
  }
};

TEST_F(HolidayTest, AThousandThrowsAndSpinsPayWhatTheServerBooks) {
  // 400 + 300 + 300 makes 1000 spins, one for each round. They last only if the choice moves on
  // whenever a tab runs out.
  SetSpins(400, 300, 300);
  server.Switch("set running.holiday.dices 1000");
  Refresh();
  int spins = 0;
  engine::Tasks tasks;
  for (int i = 0; i < 1000 && !HasFailure(); ++i) {
    const int64_t before = Shown();
    holiday.Spin(
        [&](const HolidayEventSpinResult& result) {
          ++spins;
          result.rewards->Arrive();
          const ui::Rewards& rewards = result.rewards->All();
          // Merge puts coins first, so looking at the first reward is enough.
          const int64_t coins = !rewards.empty() && rewards[0].type == Coins ? rewards[0].value : 0;
          EXPECT_EQ(Shown(), before + coins);
          for (const auto& reward : rewards) EXPECT_EQ(reward.value % result.multiplier, 0);
        },
        nullptr);
    // The spin has to be over before the die is thrown and before the next round, as Spin refuses
    // while the event is busy.
    PassUntilDone();
    const engine::TaskHandle rolling = tasks.Run(Roll());
    for (int step = 0; step < 1000 && rolling.IsRunning(); ++step) game.world.Step(0.02);
  }
  EXPECT_EQ(spins, 1000);
  EXPECT_EQ(throws, 1000);
  EXPECT_GT(chests, 100);
  const int64_t shown = Shown();
  EXPECT_EQ(Booked(), shown);
  EXPECT_EQ(holiday.Now().CountSpins(), 0);
}

TEST_F(HolidayTest, ATabThatRunsOutGivesWayToTheBestOne) {
  SetSpins(1, 0, 2);
  holiday.SelectTab(0);
  holiday.Spin(nullptr, nullptr);
  // The last spin of tab 0 is taken before the server answers, and tab 2 is the highest with
  // spins. Later tab 2 stays chosen although tab 0 has 5, since it still has 2 of its own.
  EXPECT_EQ(holiday.CurrentTab(), 2);
  EXPECT_EQ(holiday.Now().CountSpins(), 2);
  PassUntilDone();
  SetSpins(5, 0, 2);
  EXPECT_EQ(holiday.CurrentTab(), 2);
  SetSpins(0, 0, 0);
  EXPECT_EQ(holiday.CurrentTab(), 0);
}

// A spin that never was comes back; one whose answer was lost has paid once.
TEST_F(HolidayTest, OnlyTheServerKnowsWhatAFailedSpinHasDone) {
  // A refused spin is given back, so 3 are left; one that was booked but whose answer got lost
  // leaves 2. Right after the press both look alike, with 2.
  for (const auto& [trouble, left] : {std::pair("fail event.spin 500", 3), std::pair("lose event.spin", 2)}) {
    SetSpins(3, 0, 0);
    server.Switch(trouble);
    std::string error;
    holiday.Spin(nullptr, [&](const std::string& text) { error = text; });
    EXPECT_EQ(holiday.Now().CountSpins(), 2);
    game.world.Pass(60);
    server.Switch("ok");
    game.world.Pass(10);
    EXPECT_FALSE(error.empty()) << trouble;
    EXPECT_EQ(holiday.Now().CountSpins(), left) << trouble;
    const int64_t shown = Shown();
    EXPECT_EQ(Booked(), shown) << trouble;
  }
}

// Whoever has left hears of the throw late. The lobby's profile may have overtaken the answer, with its
// coins.
TEST_F(HolidayTest, WhoLeavesWhileTheDieIsThrownHasTheChestOnce) {
  for (const bool hasNewProfile : {false, true}) {
    const int64_t before = Booked();
    for (const char* line : {"set running.holiday.position 9", "set running.holiday.nextRoll 1",
                             "set running.holiday.dices 1", "delay event.rollDie 3"})
      server.Switch(line);
    Refresh();
    engine::Tasks scene;
    scene.Run(Roll());
    game.world.Pass(0.5);
    // The answer is delayed by 3 seconds, so the task that waits for it is stopped well before it
    // comes.
    scene.StopAll();
    if (hasNewProfile) Booked();
    game.world.Pass(4);
    const int64_t shown = Shown();
    EXPECT_GT(shown, before);
    EXPECT_EQ(Booked(), shown) << hasNewProfile;
  }
}

TEST(HolidayRecordTest, RewardsAreMergedByWhatTheyAre) {
  engine::TestWorld world;
  EXPECT_EQ(Merge({{0, 500}, {2, 1500}, {6, 10}}), (ui::Rewards{{Coins, 2000}, {Dice, 10}}));
  // The unknown name gives 15, which Merge leaves out, and logs the error expected below. Card
  // packs come first though they were passed last, as the order is that of the kinds.
  EXPECT_EQ(Merge({{FindIcon("ice_1"), 7}, {11, 60}, {3, 1}}),
            (ui::Rewards{{CollectionPacks, 1}, {X2Exp, 60}}));
  EXPECT_FALSE(world.TakeErrors().empty());
}

TEST(HolidayRecordTest, ABoardThatCantBePlayedIsRefused) {
  engine::TestWorld world;
  const std::string tab = R"({"multiplier":1,"spins":1,"purchase":{"productId":"event_1"}})";
  const std::string tabs = "[" + tab + "," + tab + "," + tab + "]";
  const auto read = [](const std::string& map, const std::string& multipliers) {
    const framework::JsonObject reply(R"({"event":"Frostfair","endIn":60,"paytable":{"coins_1":9},"map":)" +
                                      map + R"(,"multipliers":)" + multipliers + "}");
    return reply.ToObject<HolidayEventsConfig>();
  };
  // Left open at the end: each case adds its position and the closing brace. With two cells, 1 is
  // the last position allowed.
  const std::string map = R"({"map":[{"type":"empty"},{"type":"dice","amount":1}],"position":)";
  const HolidayEventsConfig good = read(map + "1}", tabs);
  EXPECT_EQ(good.map.map[1].type, "dice");
  EXPECT_EQ(good.paytable, (std::vector<int64_t>{9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
  EXPECT_ANY_THROW(read(map + "2}", tabs));
  EXPECT_ANY_THROW(read(map + "-1}", tabs));
  EXPECT_ANY_THROW(read(R"({"position":0})", tabs));
  EXPECT_ANY_THROW(read(map + "1}", "[" + tab + "]"));
  // Three tabs are enough, but the third has neither a multiplier of at least 1 nor a product.
  EXPECT_ANY_THROW(read(map + "1}", "[" + tab + "," + tab + R"(,{"multiplier":0}])"));
}

}  // namespace
}  // namespace events::holiday

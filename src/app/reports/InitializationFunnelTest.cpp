/*
 * Runs the funnel against a test server and compares the commands that arrive, in their order, as
 * one line of text. The tests cover the order of steps and the end of error reports, the repeated
 * tries after missing connections and bad replies, and a reset. How long each lets pass is matched
 * to the funnel's growing pauses.
 */
#include "InitializationFunnel.h"
#include "app/connection/TestServer.h"
#include "engine/TestWorld.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "framework/log/Log.h"

namespace app {
namespace {

namespace Funnel = InitializationFunnel;

struct InitializationFunnelTest : testing::Test {
  TestServer server;
  engine::TestWorld world;

  InitializationFunnelTest() {
    engine::Http::UseGameTime(true);
    server.SetAnswer("systemCommands.gameLoading.start", R"({"game_start_id":12})");
  }
  void Start() { Funnel::Initialize(server.Url(), "1.2"); }
  // The steps that came to the server within some seconds, and "start" and "finish".
  std::string Pass(double seconds) {
    world.Pass(seconds);
    std::string steps;
    for (const framework::JsonObject& command : server.Take()) {
      const auto data = command.GetObject("data");
      // Cuts off "systemCommands.gameLoading.", which has 27 letters.
      const std::string name = command.GetString("cmd").substr(27);
      if (name == "start") EXPECT_EQ(data.GetString("network"), "local");
      if (name != "start") EXPECT_EQ(data.GetInt("id_loading"), 12);
      steps += name != "step" ? name : data.GetString("step") + "(" + data.GetString("param") + ")";
      steps += " ";
    }
    return steps;
  }
};

TEST_F(InitializationFunnelTest, SendsTheStepsOfAStartInTheirOrder) {
  Funnel::PostBreadcrumb("loading.awake");
  // There is no session yet, so the step only waits in the queue.
  EXPECT_EQ(Pass(5), "");
  Start();
  Funnel::PostBreadcrumb("user.begin");
  framework::Log::ErrorWitoutStack("No {0} with token=hush");
  Funnel::PostBreadcrumbWithSuccessMark("lobby.show", "Lobby");
  EXPECT_EQ(Pass(5),
            "start loading.awake() user.begin() error(No {0} with token=...\n) lobby.show(Lobby) finish ");

  framework::Log::Error("Too late");
  // The second is dropped for its done mark. Neither brings another finish, as the first success
  // mark did already.
  for (int i = 0; i < 2; ++i) Funnel::PostBreadcrumbWithSuccessAndDoneMark("slot.spin", "Starter");
  Funnel::PostBreadcrumb("lobby.start", "Lobby");
  EXPECT_EQ(Pass(5), "slot.spin(Starter) lobby.start(Lobby) ");
  world.TakeErrors();
}

TEST_F(InitializationFunnelTest, GoesOnOnceTheServerCanBeReached) {
  engine::Device::Facts().reachability = engine::Reachability::NotReachable;
  Start();
  Funnel::PostBreadcrumb("a");
  // Not even the start is tried without a connection.
  EXPECT_EQ(Pass(20), "");
  server.SetAnswer("systemCommands.gameLoading.start", "<html>");
  engine::Device::Facts().reachability = engine::Reachability::ReachableViaLocalAreaNetwork;
  // Tries come at about 0, 5 and 15 seconds. The next is due 20 seconds later, at 35.
  EXPECT_EQ(Pass(30), "start start start ");
  EXPECT_NE(world.TakeErrors(), "");
  server.SetAnswer("systemCommands.gameLoading.start", R"({"game_start_id":"none"})");
  // From 30 to 60 seconds only the try at 35 falls due; the one after it comes at 75.
  EXPECT_EQ(Pass(30), "start ");
  EXPECT_NE(world.TakeErrors(), "");
  server.SetAnswer("systemCommands.gameLoading.start", R"({"game_start_id":12})");
  // The replies that couldn't be read were logged as errors, so they follow the step that was
  // posted before them.
  EXPECT_TRUE(Pass(60).starts_with("start a() error("));
}

TEST_F(InitializationFunnelTest, AResetBeginsAnotherStart) {
  Start();
  EXPECT_EQ(Pass(1), "start ");
  Funnel::Reset();
  Funnel::PostBreadcrumb("a");
  EXPECT_EQ(Pass(5), "");
  Start();
  // The second session asks for its own id before it sends what waited.
  EXPECT_EQ(Pass(1), "start a() ");
}

}  // namespace
}  // namespace app

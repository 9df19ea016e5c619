/*
 * Drives NetworkStateProvider in the simulated time of a TestWorld. The tests play the part of the
 * requests by calling requestStateListener directly, and the names of the raised states gather in
 * one string that is compared in order. A scripted ping stands in for the network, so a test picks
 * the verdict and can count the questions. The last test leaves the provider aside and runs a real
 * PingHelper against a local server.
 */
#include <gtest/gtest.h>

#include "NetworkStateProvider.h"
#include "backend/Server.h"
#include "engine/TestWorld.h"

namespace app {
namespace {

using enum InternetState;

// The count grows as soon as a ping starts, but the report is read only after the half second. A
// test that changes the report in between therefore gets the new one.
struct TestPing : engine::Object, IServerPing {
  engine::Task<PingServiceReport> MakePing() override {
    ++count;
    co_await engine::Seconds(0.5);
    co_return report;
  }
  PingServiceReport report = PingServiceReport::EverythingOk;
  int count = 0;
};

struct NetworkStateProviderTest : testing::Test {
  NetworkStateProviderTest() {
    connection = network.OnStateChanged.Connect(
        [this](InternetState state) { log += std::string(engine::NameOf(state)) + " "; });
    network.StartUpdate();
  }
  // Lets time pass, then hands out the log and empties it, so each expectation sees only the
  // states since the one before. After(0) collects what was raised without any waiting.
  std::string After(double seconds) {
    world.Pass(seconds);
    return std::exchange(log, "");
  }

  // Members are built in this order and destroyed in reverse: the world outlives all that runs in
  // it, and the connection goes before the log that its callback writes to.
  engine::TestWorld world;
  TestPing ping;
  NetworkStateProvider network{&ping};
  RequestStateListener& requests = network.requestStateListener;
  std::string log;
  engine::Connection connection;
};

TEST_F(NetworkStateProviderTest, SlowRequestsWarnAndThenTimeOut) {
  requests.OnBeginRequest("1", "");
  EXPECT_EQ(After(6), "");
  // Progress from 0 to 0.5 restarts the request's stopwatch. The request is 12 s old after the
  // next 6 s, yet has stood still for only 6, so no warning comes. With 3 s more it has stood
  // still for 9, and the warning is due.
  requests.OnRequestProgress("1", 0.5f);
  EXPECT_EQ(After(6), "");
  EXPECT_EQ(After(3), "LongWaitWarning ");
  EXPECT_TRUE(InternetAvailabilityFromNetworkState(network).InternetAvailable());
  requests.OnEndRequest("1", "");
  EXPECT_EQ(After(0), "Ok ");

  requests.OnBeginRequest("2", "");
  EXPECT_EQ(After(30.5), "LongWaitWarning Timeout ");
  EXPECT_FALSE(InternetAvailabilityFromNetworkState(network).InternetAvailable());
  requests.OnEndRequest("2", "");
  // An end without an error isn't taken as proof after a timeout: a ping is made first, and Ok
  // follows half a second later. It is the only ping so far, so the warnings made none.
  EXPECT_EQ(After(1), "PossibleBadInternet Ok ");
  EXPECT_EQ(ping.count, 1);

  requests.OnWaitForInternet();
  EXPECT_EQ(After(3), "LongWaitWarning ");
  requests.OnWaitForInternetStop();
  EXPECT_EQ(After(1), "Ok ");
}

TEST_F(NetworkStateProviderTest, ErrorsAreJudgedByTheirTextsAndAPing) {
  const struct {
    const char* error;
    PingServiceReport report;
    const char* states;
  } cases[] = {
      {"Network is unreachable", PingServiceReport::EverythingOk, "PossibleBadInternet Ok "},
      {"Network is unreachable", PingServiceReport::NoInternet, "PossibleBadInternet NoInternet "},
      {"something", PingServiceReport::HostNotFound, "PossibleBadInternet HostNotFound "},
      {"refused {\"cmd\":1}", PingServiceReport::EverythingOk, "ErrorsInCommunication "},
      {"refused {\"cmd\":1} by HTTP", PingServiceReport::EverythingOk, "PossibleBadInternet Ok "},
      {"SQLSTATE", PingServiceReport::EverythingOk, "ErrorsInCommunication "},
  };
  for (const auto& [error, report, states] : cases) {
    ping.report = report;
    requests.OnBeginRequest("1", "");
    requests.OnEndRequest("1", error);
    EXPECT_EQ(After(1), states) << error;
    network.CleanErrors();
    // Drops whatever states the cleaning itself has raised, so that the next case starts with an
    // empty log.
    log.clear();
  }
}

TEST_F(NetworkStateProviderTest, AGoodReplyEndsErrorsInCommunication) {
  requests.OnFatalError("SQLSTATE");
  for (const auto* tag : {"1", "2"}) requests.OnBeginRequest(tag, "");
  // The tag is known and the error is empty, so this counts as a successful request and ends the
  // error state. Request 2 has had no progress for the 8 s that follow, hence the warning after
  // Ok.
  requests.OnEndRequest("1", "");
  EXPECT_EQ(After(8), "ErrorsInCommunication Ok LongWaitWarning ") << "the other request is still watched";
}

TEST_F(NetworkStateProviderTest, ARefusalIsLoggedOnceHoweverLongTheGameGoesOn) {
  int lines = 0;
  const auto written = world.log.Written.Connect(
      [&](const engine::Log::Line& line) { lines += line.message.contains("refused"); });
  requests.OnFatalError("refused {\"cmd\":1}");
  // Each round raises OnStateChanged twice, so the provider is told of 20 more changes after the
  // refusal and must still write just one line.
  for (int i = 0; i < 10; ++i) {
    requests.OnBeginRequest("1", "");
    requests.OnEndRequest("1", "");
  }
  EXPECT_EQ(lines, 1);
}

TEST_F(NetworkStateProviderTest, ALostNetworkIsPingedUntilItIsBack) {
  ping.report = PingServiceReport::NoInternet;
  requests.OnFatalError("Network is unreachable");
  requests.OnBeginRequest("1", "");
  // The open request stands still for 9 s, which elsewhere is enough for a LongWaitWarning. None
  // is expected while the state is NoInternet.
  EXPECT_EQ(After(9), "PossibleBadInternet NoInternet ");
  EXPECT_EQ(ping.count, 4);  // at once, with the next check, and then every 3 s
  ping.report = PingServiceReport::EverythingOk;
  EXPECT_EQ(After(4), "Ok ");
}

TEST_F(NetworkStateProviderTest, BackgroundDownloadsSurviveAClear) {
  requests.OnBeginRequest("bundlePreloadTask:1", "");
  requests.OnBeginRequest("1", "");
  // Takes the warning that is due by now out of the log, so that the next lines show only what
  // follows the clearing.
  After(8);
  network.CleanErrors();
  // The download's stopwatch was restarted by the clearing: 6 s later it is still quiet, and after
  // 9 s it warns again.
  EXPECT_EQ(After(6), "Ok ");
  EXPECT_EQ(After(3), "LongWaitWarning ");
  requests.OnEndRequest("bundlePreloadTask:1", "");
  // Only the download was ended here. Nothing is left because the clearing had already dropped
  // request 1.
  EXPECT_FALSE(requests.HasWorkingRequests());
}

// Both parameters are taken by value, so the coroutine holds its own copies while it waits for the
// ping.
static engine::Task<> Ask(engine::Ref<PingHelper> ping, std::shared_ptr<PingServiceReport> report) {
  *report = co_await ping->MakePing();
}

// Also where the public site can't be asked.
TEST(PingHelperTest, WhoeverIsAnsweredByAnErrorHasAConnection) {
  engine::TestWorld world;
  engine::Http::UseGameTime(true);
  auto server = std::make_unique<backend::Server>();
  PingHelper ping(server->Url() + "/ping", "http://127.0.0.1:1/ping");
  engine::Tasks tasks;
  const auto report = [&] {
    const auto found = std::make_shared<PingServiceReport>();
    const engine::TaskHandle asking = tasks.Run(Ask(&ping, found));
    world.Pass(10);
    // A new report starts out as EverythingOk, the enum's first value. Without this check a ping
    // that never ended would look like a good one.
    EXPECT_FALSE(asking.IsRunning());
    return *found;
  };
  EXPECT_EQ(report(), PingServiceReport::EverythingOk);
  // The server still replies, but with an error: success is false and wasAnswered is true, which
  // gives HostNotFound. Once the server is gone there is no answer at all, and the report becomes
  // NoInternet.
  server->Switch("fail ping 503");
  EXPECT_EQ(report(), PingServiceReport::HostNotFound);
  server.reset();
  EXPECT_EQ(report(), PingServiceReport::NoInternet);
}

}  // namespace
}  // namespace app

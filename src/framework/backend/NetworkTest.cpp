/*
 * Runs the network code against a local HTTP server and checks both what arrives there and what
 * the game makes of the answers. The fixture's server answers any GET or POST with the reply,
 * status and header that a test has set, and notes the request for Taken. Time is mostly the
 * world's own, moved on by Pass, so that waits of many seconds cost little. The test of the slow
 * download has a server of its own and lets the transfer run in real time.
 */
#include <semaphore>

#include "BackendProviderEngine.h"
#include "PlatformNetwork.h"
#include "WebRequest.h"
#include "engine/TestWorld.h"
#include "engine/platform/TestServer.h"
#include "framework/spare/backend/ServerURLInitializer.h"
#include "framework/values/Digest.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

// A server that notes what it is asked, and answers with a text.
struct NetworkTest : testing::Test {
  NetworkTest() {
    engine::Http::UseGameTime(true);
    const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
      // The server calls this on its own threads, while Taken runs on the test's.
      const std::lock_guard lock(mutex);
      requests.push_back(request);
      response.status = status;
      response.set_header(header.first, header.second);
      response.set_content(reply, "application/json");
    };
    server.Post(".*", answer);
    server.Get(".*", answer);
    server.Start();
  }
  httplib::Request Taken() {
    const std::lock_guard lock(mutex);
    if (requests.empty()) return {};
    const httplib::Request request = requests.back();
    // Forgets all requests, not just the last, so the next call sees only what came after this
    // one. Without any request the result is an empty one.
    requests.clear();
    return request;
  }

  engine::TestWorld world;
  std::mutex mutex;
  std::vector<httplib::Request> requests;
  std::string reply = R"({"commands":[]})";
  int status = 200;
  std::pair<std::string, std::string> header{"X-Hang", "0"};
  // Declared after the mutex and the texts that its handler uses, and so destroyed before them.
  engine::TestServer server;
  const std::string url = server.address;
};

TEST_F(NetworkTest, APackCarriesSessionUserAndNames) {
  const auto send = [&](const CommandsPack& pack, bool isAsync) {
    NetworkService::InvokeAsync(
        pack, [](const BackEndResult&) {}, isAsync);
    world.Pass(0.5);
    return Taken();
  };
  EXPECT_THROW(NetworkService::ResetSessionIdentifier(), InvalidOperationError);
  // Ignored without a backend, which is why the first request below has no uid.
  NetworkService::SetupUserIdentifier("lost");
  NetworkService::Init(BackendProviderEngine(), url, 15000);
  EXPECT_THROW(NetworkService::Init(BackendProviderEngine(), url, 15000), InvalidOperationError);
  // An address with a query is refused even with leave to init again. The backend from the first
  // Init stays, and the requests below go through it.
  EXPECT_THROW(NetworkService::Init(BackendProviderEngine(), url + "?a=b", 15000, true), ArgumentError);

  const Command spin("slot.spin", JsonObject{{"bet", 5}});
  const httplib::Request first = send(spin, false);
  EXPECT_EQ(first.target, "/?cmd=slot.spin");
  EXPECT_FALSE(first.has_header("Cookie"));
  EXPECT_EQ(first.get_header_value("Content-Type"), "application/json");
  EXPECT_EQ(JsonObject(first.body).GetArray("commands"), JsonArray{spin});

  NetworkService::SetupUserIdentifier("a&b");
  NetworkService::SetupSessionIdentifier("s1");
  const httplib::Request second = send({spin, Command(std::string(200, 'x'))}, true);
  // The list of names is cut at 128 characters: "slot.spin," takes 10 and leaves 118 of the 200 x.
  // The ampersand in the user is escaped, as it would otherwise begin another parameter.
  EXPECT_EQ(second.target, "/?stats=on&uid=a%26b&cmd=slot.spin," + std::string(118, 'x'));
  EXPECT_EQ(second.get_header_value("Cookie"), "sid=s1");
}

TEST_F(NetworkTest, ASessionThatWouldForgeHeadersIsRefused) {
  NetworkService::Init(BackendProviderEngine(), url, 15000);
  // The line break would end the Cookie header and begin another.
  NetworkService::SetupSessionIdentifier("s1\r\nX-Admin: 1");
  int64_t code = 0;
  NetworkService::InvokeAsync(
      Command("any"), [&](const BackEndResult& result) { code = result.FatalError().Code(); }, false);
  // No time has passed since the call, so the error must have come before InvokeAsync returned.
  EXPECT_EQ(code, ERR_NETWORK_ERROR);
}

TEST_F(NetworkTest, ASignHoldsOnlyWithItsTime) {
  const JsonObject arguments{{"sign", "secret"}};
  // The second turn shows that the first left the arguments alone; otherwise it would sign a
  // digest instead of the secret.
  for (int i = 0; i < 2; ++i) {
    const Command command("user.create", arguments);
    EXPECT_EQ(command.Data().GetString("sign"), Digest::MD5("secret" + command.Time()));
  }
}

TEST_F(NetworkTest, WaitsUntilThePingGetsThrough) {
  Platform::SetPingService(std::make_shared<PingViaEngineWebRequest>(url + "/ping"));
  engine::Tasks tasks;
  // An answer of 503 doesn't count as a connection, although the server was reached.
  status = 503;
  const engine::TaskHandle wait = tasks.Run(Platform::WaitForInternetConnection());
  world.Pass(3);
  EXPECT_TRUE(wait.IsRunning());
  const httplib::Request first = Taken();
  world.Pass(3);
  const httplib::Request second = Taken();
  EXPECT_TRUE(first.target.starts_with("/ping?r=0."));
  // Pings differ in their address and ask for no-store, so that an old answer can't pass for a new
  // one.
  EXPECT_NE(first.target, second.target);
  EXPECT_EQ(first.get_header_value("Cache-Control"), "no-store");
  // A second wait that starts while the first still runs must end with it, once the status is 200.
  const engine::TaskHandle other = tasks.Run(Platform::WaitForInternetConnection(""));
  world.Pass(2);
  EXPECT_TRUE(other.IsRunning());
  status = 200;
  world.Pass(2);
  EXPECT_FALSE(wait.IsRunning() || other.IsRunning());
}

TEST_F(NetworkTest, NoticesADownloadThatStandsStill) {
  WebRequestWatchdog watchdog(2);
  for (int i = 0; i < 10; ++i) {
    // Progress grows every 1.5 seconds, within the limit of 2. The last new value is 0.9; by the
    // check after the loop it is 1.5 + 1 = 2.5 seconds old.
    EXPECT_FALSE(watchdog.IsStalled(i * 0.1));
    world.Pass(1.5);
  }
  world.Pass(1);
  EXPECT_TRUE(watchdog.IsStalled(0.9));

  header = {"X-Hang", "1"};
  WebRequest::SetSecondsTimeout(10);
  engine::HttpReply bundle;
  engine::Tasks tasks;
  // Being static, the lambda can't capture: the coroutine outlives the lambda object, so it gets
  // what it needs as parameters, which are kept in its frame. The reply it writes to is declared
  // before the tasks and so outlives them.
  const engine::TaskHandle load =
      tasks.Run([](engine::HttpReply * bundle, std::string address) static->engine::Task<> {
        *bundle = co_await WebRequest::GetAssetBundle({.address = address, .hash = ""});
      }(&bundle, url + "/lobby.bundle"));
  // 9 seconds are within the time-out of 10; 2 more go beyond it.
  world.Pass(9);
  EXPECT_TRUE(load.IsRunning());
  world.Pass(2);
  EXPECT_EQ(bundle.error, "Watchdog detected timeout");
}

TEST_F(NetworkTest, ASlowDownloadOfUnknownLengthIsNotGivenUp) {
  std::counting_semaphore<> pieces{0};
  engine::TestServer slow;
  slow.Get(".*", [&](const httplib::Request&, httplib::Response& response) {
    response.set_chunked_content_provider("", [&](size_t, httplib::DataSink& sink) {
      // Blocks the server's thread until the test releases a piece, so the test decides when each
      // byte arrives.
      pieces.acquire();
      return sink.write("x", 1);
    });
  });
  slow.Start();
  // The bytes now travel in real time, while the world's clock moves only when the test moves it.
  engine::Http::UseGameTime(false);
  WebRequest::SetSecondsTimeout(10);
  double progress = 0;
  engine::Tasks tasks;
  const engine::TaskHandle load = tasks.Run([](double* progress, std::string address) static->engine::Task<> {
    // The server names no length, so progress is reckoned from the given size: each byte of 4 adds
    // 0.25.
    co_await WebRequest::GetAssetBundle(
        {.address = address, .hash = "", .size = 4},
        [=](const engine::BundleDownload& download) { *progress = download.Progress(); });
  }(&progress, slow.address));
  // Steps of no length wait for the byte without using up the time-out; then 8 seconds pass. That
  // makes 24 in all, more than the 10 allowed, but no single gap is that long.
  for (const double arrived : {0.25, 0.5, 0.75}) {
    pieces.release();
    while (load.IsRunning() && progress < arrived) world.Step(0);
    world.Pass(8);
  }
  EXPECT_TRUE(load.IsRunning());
  tasks.StopAll();
  pieces.release(100);  // lets the server end
}

TEST_F(NetworkTest, FindsTheServerOfThisVersion) {
  ServerURLInitializer initializer(url);
  const auto run = [&] {
    initializer.Run("slots", "1.2", true);
    world.Pass(0.5);
  };
  reply = R"({"status":"ok","data":{"urlApi":"https://game"}})";
  run();
  EXPECT_EQ(initializer.ServerUrl(), "https://game");
  EXPECT_EQ(Taken().body, R"({"project":"slots","version":"1.2","env":"debug","platform":"android"})");
  reply = R"({"status":"error","message":"x"})";
  run();
  // The error is the whole reply, not just its message, and the address found before is kept.
  EXPECT_EQ(initializer.Error(), reply);
  EXPECT_EQ(initializer.ServerUrl(), "https://game");
  EXPECT_EQ(world.TakeErrors(), reply + "\n");
  header = {"X-Drop", "1"};
  run();
  EXPECT_EQ(initializer.Error(), "The network connection was lost");
  EXPECT_EQ(world.TakeErrors(), "[ServerUrlInitializer] www error: The network connection was lost\n");
}

}  // namespace
}  // namespace framework

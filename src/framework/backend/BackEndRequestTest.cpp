/*
 * Sends commands through the request layer to a server object of the fixture and checks what
 * reaches the callbacks and the listener. The fixture points the network service at that server; a
 * typical test then enters a session, switches the server into some trouble and lets the world's
 * time pass, since replies arrive as the world steps. Ask boils either callback down to one short
 * text, with "none" as long as neither has come. The session identifier is kept by the network
 * service, so a test can replace or reset it between two commands.
 */
#include "BackEndRequest.h"
#include "BackendProviderEngine.h"
#include "CannedBackend.h"
#include "PlatformNetwork.h"
#include "backend/Server.h"
#include "engine/TestWorld.h"
#include "engine/platform/Http.h"

namespace framework {
namespace {

// Notes what it hears of each request.
struct Listener : engine::Object, IRequestStateListener {
  void OnBeginRequest(const std::string& tag, const std::string&) override { ++begun[tag]; }
  void OnRequestProgress(const std::string&, float) override {}
  void OnEndRequest(const std::string& tag, const std::string& error) override {
    ++ended[tag];
    hasFailed = !error.empty();
  }
  void OnWaitForInternet() override {
    ++waits;
    isWaiting = true;
  }
  void OnWaitForInternetStop() override { isWaiting = false; }
  void OnFatalError(const std::string&) override {}

  // Counted by the tag of a request. A request that is sent again keeps its tag, so a count of two
  // means a repetition.
  std::map<std::string, int> begun, ended;
  int waits = 0;
  bool isWaiting = false;
  bool hasFailed = false;  // the last request
};

struct BackEndRequestTest : testing::Test {
  engine::TestWorld world;
  backend::Server server{{.seed = 1}};
  Listener listener;
  JsonObject user;

  BackEndRequestTest() {
    // Limits and delays then follow the world's clock, and sixteen seconds of waiting cost no real
    // time.
    engine::Http::UseGameTime(true);
    // The limit is 15 seconds. The delays of 14 and 16 seconds and the times offline further down
    // are chosen around it.
    NetworkService::Init(BackendProviderEngine(), server.Url(), 15000);
    BackEndRequest::AddListener(&listener);
  }

  void CreateUser() {
    BackEndRequest::Call("user.create", JsonObject{{"device_id", "device"}, {"sign", "localplay0device"}},
                         [&](const JsonObject& reply) { user = reply; });
    world.Pass(0.5);
  }
  void StartSession() {
    const std::string uid = user.GetString("uid");
    // Session commands that already wait go out once the callback below sets the session
    // identifier, so the user has to be known before that.
    NetworkService::SetupUserIdentifier(uid);
    BackEndRequest::Call(
        "session.start",
        JsonObject{{"uid", uid}, {"device_id", "device"}, {"sign", user.GetString("token") + uid}},
        [](const JsonObject& reply) { NetworkService::SetupSessionIdentifier(reply.GetString("sid")); });
    world.Pass(0.5);
  }
  void Enter() {
    CreateUser();
    StartSession();
  }

  // What came of a session command: "ok", or its code and message without the request's text.
  void Ask(const std::string& command, std::string& outcome) {
    // The callbacks keep a reference to this string, so it has to outlive the command.
    outcome = "none";
    BackEndRequest::CallWithSession(
        command, {}, [&](const JsonObject&) { outcome = "ok"; },
        [&](const BackEndResult& result) {
          const CommandResult error = result.FatalError();
          outcome = std::to_string(error.Code()) + " " + error.Message();
          // Cuts at the line break or at " [", whichever comes first. Where neither is found both
          // searches give npos, and the text stays whole.
          outcome = outcome.substr(0, std::min(outcome.find('\n'), outcome.find(" [")));
        });
  }
  // The string that the callbacks write to ends with this call, so the time has to be long enough
  // for an answer, unless none will ever come.
  std::string Ask(const std::string& command, double seconds = 1) {
    std::string outcome;
    Ask(command, outcome);
    world.Pass(seconds);
    return outcome;
  }
};

TEST_F(BackEndRequestTest, CommandsWaitForTheSession) {
  std::string outcome;
  Ask("user.profile", outcome);
  CreateUser();
  // Creating the user needs no session and overtakes the command that waits for one.
  EXPECT_EQ(outcome, "none");
  StartSession();
  world.Pass(0.5);
  EXPECT_EQ(outcome, "ok");
  // No request is left open: each tag has as many ends as beginnings.
  EXPECT_EQ(listener.begun, listener.ended);
  EXPECT_EQ(listener.begun.size(), 3u);

  Ask("user.profile", outcome);
  world.Step(0);  // an answer reaches the game in the frame in which it arrives
  EXPECT_EQ(outcome, "ok");
}

TEST_F(BackEndRequestTest, AllCommandsOfALostSessionAreSentOnceMore) {
  Enter();
  const std::string lost = NetworkService::SessionIdentifier();
  StartSession();
  // The second start has made the server forget the first session. With the old identifier back in
  // place, the client believes in a session that the server refuses.
  NetworkService::SetupSessionIdentifier(lost);
  listener.begun.clear();
  server.Switch("delay user.getOptions 3");  // finds out when the next session is there already

  std::string outcomes[10];
  for (std::string& outcome : outcomes)
    Ask(&outcome == outcomes ? "user.getOptions" : "user.profile", outcome);
  world.Pass(1);
  EXPECT_FALSE(NetworkService::IsSessionIntialized());
  StartSession();
  const std::string next = NetworkService::SessionIdentifier();
  world.Pass(10);
  for (const std::string& outcome : outcomes) EXPECT_EQ(outcome, "ok");
  // The delayed refusal of the first command belongs to the old session and comes when the next
  // one is in use. It must not throw that one away.
  EXPECT_EQ(NetworkService::SessionIdentifier(), next);
  for (const auto& [tag, count] : listener.begun) EXPECT_LE(count, 2);
  // Ten commands and one session.start. The repetitions add no tags.
  EXPECT_EQ(listener.begun.size(), 11u);
}

TEST_F(BackEndRequestTest, ACommandThatFindsNoSessionTwiceFails) {
  Enter();
  server.Switch("fail user.profile 401");
  std::string outcome;
  Ask("user.profile", outcome);
  world.Pass(1);
  // The first 401 has put the command back to wait. The new session sends it again, and the second
  // 401 goes to the caller instead of starting another round.
  StartSession();
  world.Pass(1);
  EXPECT_EQ(outcome, "401 Switched to fail");
}

TEST_F(BackEndRequestTest, AfterAnExpiredSessionTheNextCommandWaitsForANewOne) {
  Enter();
  server.Switch("fail user.profile 451");
  // Unlike a 401, a 451 is handed to the caller at once, without a second attempt, though it ends
  // the session as well.
  EXPECT_EQ(Ask("user.profile"), "451 Switched to fail");
  EXPECT_FALSE(NetworkService::IsSessionIntialized());
}

TEST_F(BackEndRequestTest, MaintenanceEndsWithoutARestart) {
  Enter();
  server.Switch("fail * 453");
  EXPECT_EQ(Ask("user.profile"), "453 Switched to fail");
  std::string atOnce;
  Ask("user.profile", atOnce);
  // No time has passed, so this answer comes from the client itself. Its message is empty, while
  // one from the server reads "Switched to fail".
  EXPECT_EQ(atOnce, "453 ");
  EXPECT_EQ(Ask("user.profile", 5), "453 ");
  std::string probe;
  // Enough time has passed since the server's refusal for one command to go through as a probe.
  // While it is under way, the others are still refused on the spot.
  Ask("user.profile", probe);
  Ask("user.profile", atOnce);
  EXPECT_EQ(atOnce, "453 ") << "one is enough to find out";
  world.Pass(1);
  EXPECT_EQ(probe, "453 Switched to fail");
  server.Switch("ok");
  // The failed probe has started the pause anew, so the server isn't asked yet although it is well
  // again. Five seconds later the next command gets through and ends the maintenance.
  EXPECT_EQ(Ask("user.profile", 5), "453 ");
  EXPECT_EQ(Ask("user.profile"), "ok");
  EXPECT_EQ(Ask("user.profile"), "ok");
}

TEST_F(BackEndRequestTest, EveryFailureReachesTheCaller) {
  Enter();
  const struct {
    std::string trouble, outcome;
    bool isOfTheNetwork;  // and so tells those who watch it; a refusal proves that the server is there
  } cases[] = {{"hang user.profile", "1 Time out!", true},
               {"delay user.profile 16", "1 Time out!", true},
               {"delay user.profile 14", "ok", false},
               {"drop user.profile", "1 The network connection was lost", true},
               {"break user.profile", "2 Reply is not JSON", true},
               {"fail user.profile 500", "500 Switched to fail", false}};
  for (const auto& [trouble, outcome, isOfTheNetwork] : cases) {
    server.Switch(trouble);
    // Sixteen seconds outlast the limit of 15, so even a server that hangs has led to an outcome
    // by then.
    EXPECT_EQ(Ask("user.profile", 16), outcome) << trouble;
    EXPECT_EQ(listener.hasFailed, isOfTheNetwork) << trouble;
    server.Switch("ok");
  }
  Platform::FlagInternetNotReachable(20);
  EXPECT_EQ(Ask("user.profile", 16), "1 Time out!");
  // The wait was announced once, and its end too, although the command ran out of time before the
  // network was back.
  EXPECT_EQ(listener.waits, 1);
  EXPECT_FALSE(listener.isWaiting);
  Platform::FlagInternetNotReachable(5);
  EXPECT_EQ(Ask("user.profile", 6), "ok");
  server.Switch("hang user.profile");
  Platform::FlagInternetNotReachable(10);
  // Ten seconds offline leave five for the reply, so the command fails after 15. With a fresh
  // limit from the moment of sending it would take 25, and the outcome would still be "none".
  EXPECT_EQ(Ask("user.profile", 16), "1 Time out!") << "the wait for the network is part of the time";
}

// The HTTP library repeats requests by itself where a connection served before and then breaks. Connections
// break only in real time.
TEST_F(BackEndRequestTest, ACommandWhoseReplyIsLostIsNotRepeated) {
  Enter();
  engine::Http::UseGameTime(false);
  // Steps until either callback has come, as real time can't be passed in one go. After a failure
  // the reply stays null, which the check of the spin relies on.
  const auto ask = [&](std::string_view command, const JsonObject& arguments) {
    JsonObject reply = nullptr;
    bool isDone = false;
    BackEndRequest::CallWithSession(
        command, arguments,
        [&](const JsonObject& data) {
          reply = data;
          isDone = true;
        },
        [&](const BackEndResult&) { isDone = true; });
    while (!isDone) world.Step(0.001);
    return reply;
  };
  const std::string token = ask("slot.configuration", {{"slot", "Starter"}}).GetString("token");
  const int64_t money = ask("user.profile", {}).GetInt64("money");
  // More losses than one spin needs: a repeated spin would lose too and show in the money, instead
  // of being hidden by a win.
  server.Switch("next Starter lose lose lose lose lose lose");
  server.Switch("lose slot.spin");
  EXPECT_FALSE(ask("slot.spin", {{"slot", "Starter"}, {"bet", 1}, {"token", token}}));
  // The spin was carried out once and cost 10, though its reply got lost. A repetition would have
  // taken 20.
  EXPECT_EQ(ask("user.profile", {}).GetInt64("money"), money - 10);
}

TEST_F(BackEndRequestTest, ASessionLostWhileOfflineIsWaitedFor) {
  struct Internet : IPingService {
    engine::Task<PingResult> Ping() override { co_return PingResult{.success = isOnline}; }
    bool isOnline = false;
  };
  Enter();
  const auto internet = std::make_shared<Internet>();
  Platform::SetPingService(internet);
  std::string outcome;
  Ask("user.profile", outcome);
  world.Pass(2);
  // The command had its session and was waiting only for the network. Once that is back, it has to
  // notice that the session is gone and wait again.
  NetworkService::ResetSessionIdentifier();
  internet->isOnline = true;
  world.Pass(2);
  EXPECT_EQ(outcome, "none");
  StartSession();
  world.Pass(0.5);
  EXPECT_EQ(outcome, "ok");
}

TEST_F(BackEndRequestTest, TheGameDecidesWhoHearsOfAChangedDevice) {
  struct Processor : IDeviceChangeErrorProcessor {
    bool takesCare = false;
    bool Process(const BackEndResult&, const std::function<void(const BackEndResult&)>&) override {
      return takesCare;
    }
  };
  Enter();
  server.Switch("fail user.profile 450");
  // Without a processor the client answers with a code of its own in place of the server's 450.
  EXPECT_EQ(Ask("user.profile"), "553 Device change handler not set.");
  const auto processor = std::make_shared<Processor>();
  NetworkService::SetDeviceChangeErrorHandler(processor);
  EXPECT_EQ(Ask("user.profile"), "450 Switched to fail");
  processor->takesCare = true;
  // A processor that returns true has taken over the error, and the caller hears nothing.
  EXPECT_EQ(Ask("user.profile"), "none");
}

TEST_F(BackEndRequestTest, AfterAResetNobodyIsCalledBack) {
  Enter();
  server.Switch("delay user.profile 2");
  std::string outcome, next;
  Ask("user.profile", outcome);
  BackEndRequest::CallWithSession("user.getOptions", {}, [&](const JsonObject&) {
    // The delayed user.profile is still under way here and gets forgotten. The command sent right
    // after the reset belongs to the time after it and must be answered.
    BackEndRequest::Reset();  // within a request's own callback
    Ask("user.getOptions", next);
  });
  world.Pass(5);
  EXPECT_EQ(outcome, "none");
  EXPECT_EQ(next, "ok");
}

TEST_F(BackEndRequestTest, APackAnswersEachOfItsCommands) {
  Enter();
  server.Switch("fail user.getOptions 500");
  // The last one is never sent. It has the same name as the first but another id, and results are
  // found by id, hence the code 3.
  const Command profile("user.profile"), options("user.getOptions"), other("user.profile");
  const auto request = std::make_shared<BackEndRequest>(CommandsPack{profile, options});
  request->DoRequest();
  world.Pass(1);
  std::string log;
  for (const Command& command : {profile, options, other}) {
    BackEndRequest::ExtractRequestResult(
        *request, command.Id(), [&](const JsonObject&) { log += "ok "; },
        [&](const BackEndResult& result) { log += std::to_string(result.FatalError().Code()) + " "; });
  }
  EXPECT_EQ(log, "ok 500 3 ");
}

TEST_F(BackEndRequestTest, WhoeverWatchesCannotKeepAReplyFromItsCaller) {
  struct Broken : Listener {
    void OnBeginRequest(const std::string&, const std::string&) override {
      throw std::runtime_error("begin");
    }
    void OnEndRequest(const std::string&, const std::string&) override { throw std::runtime_error("end"); }
  } broken;
  Enter();
  BackEndRequest::AddListener(&broken);
  const auto sniffer = NetworkService::PacketSniffer().Connect(
      [](const CommandsResult&) { throw std::runtime_error("packet"); });
  EXPECT_EQ(Ask("user.profile"), "ok");
  // Each exception is noted as an error of the world, in the order of the request's course, and
  // goes no further.
  EXPECT_EQ(world.TakeErrors(), "begin\npacket\nend\n");
}

TEST_F(BackEndRequestTest, WhoeverStopsWatchingKeepsTheNewsFromNobody) {
  struct Leaving : Listener {
    void OnBeginRequest(const std::string&, const std::string&) override {
      // Leaves the list while the listeners are being told. The one added after it must not be
      // skipped by that.
      BackEndRequest::RemoveListener(this);
    }
  } leaving;
  Listener last;
  BackEndRequest::AddListener(&leaving);
  BackEndRequest::AddListener(&last);
  CreateUser();
  EXPECT_EQ(last.begun, listener.begun);
  EXPECT_EQ(leaving.ended.size(), 0u);
}

TEST_F(BackEndRequestTest, OddRepliesFailWithTheirCode) {
  // A status of ok wins over a code beside it, and the first result with the id over a later one.
  // A code written as text counts as missing and gives -1.
  const struct {
    std::string reply, outcome;
  } cases[] = {
      {"", "5 JSON parser returns null."},
      {"[]", "5 Invalid return type: JsonArray"},
      {"{}", "3 Command result not found."},
      {R"({"commands":[7,{"id":"ID"},{"id":null}]})", "3 Command result not found."},
      {R"({"commands":[{"id":ID,"status":"ok"}]})", "4 Data field not set."},
      {R"({"commands":[{"id":ID,"status":"ok","code":7,"data":{}},{"id":ID}]})", "ok"},
      {R"({"commands":[{"id":ID,"data":{"code":7,"msg":"full"}}]})", "7 full"},
      {R"({"commands":[{"id":ID,"status":"error","code":"7"}]})", "-1 "},
      {R"({"fatalError":{"code":7,"message":"down"},"commands":[{"id":ID,"status":"ok","data":{}}]})",
       "7 down"},
  };
  for (const auto& [text, outcome] : cases) {
    std::string reply = text;
    // Ids are handed out in sequence, so this command reveals the one that Ask will use next. No
    // other command may be created in between.
    const std::string id = std::to_string(Command("next").Id() + 1);
    for (size_t at; (at = reply.find("ID")) != reply.npos;) reply.replace(at, 2, id);
    // The canned backend gets the reply in the place where the real one gets its address.
    NetworkService::Init(CannedBackend(), reply, 0, true);
    NetworkService::SetupSessionIdentifier("s1");
    EXPECT_EQ(Ask("any"), outcome) << text;
  }
}

}  // namespace
}  // namespace framework

/*
 * Follows errors from the log to a test server and checks which arrive, how often and with what
 * content. Reports are gathered by TakeReports, which lets game time pass and empties both the
 * server and the error log, so each check sees only what is new since the last. Crashes are played
 * by child processes that kill themselves, and the panic test reads the messages meant for
 * players.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "CrashDetector.h"
#include "ExceptionLogger.h"
#include "KernelPanic.h"
#include "app/connection/CommandReply.h"
#include "app/connection/TestServer.h"
#include "engine/TestWorld.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/backend/NetworkService.h"
#include "framework/log/Log.h"

namespace app {
namespace {

namespace Log = framework::Log;
using framework::JsonObject;

struct ErrorReportsTest : testing::Test {
  TestServer server;
  engine::TestWorld world;

  void SetUp() override {
    engine::Http::UseGameTime(true);
    framework::NetworkService::Init(framework::BackendProviderEngine(), server.Url(), 15000);
    framework::NetworkService::SetupSessionIdentifier("s1");
  }
  // What has reached the server; errors of the log are taken.
  std::vector<JsonObject> TakeReports() {
    framework::BackEndRequest::AddListener(nullptr);  // whatever the game begins with
    // Gives the reports time to go out. The test of repeated errors counts on these 6 seconds,
    // too.
    world.Pass(6);
    world.TakeErrors();
    std::vector<JsonObject> reports;
    for (const JsonObject& command : server.Take())
      if (command.GetString("cmd") == "systemCommands.trackException")
        reports.push_back(command.GetObject("data"));
    return reports;
  }
  std::string TakeMessages() {
    std::string messages;
    for (const JsonObject& report : TakeReports()) messages += report.GetString("message") + "|";
    return messages;
  }
};

TEST_F(ErrorReportsTest, AnErrorArrivesOnceAndWithoutSecrets) {
  ExceptionLogger::Init();
  // A second Init must not bring each report twice.
  ExceptionLogger::Init();
  ExceptionLogger::SetGameVersion("1.2.3");
  // The doubled braces are format escapes and appear single in the log.
  Log::Trace(R"(sent {{"token":"hush","sign":"hush","uid":"7"}} to /?sid=hush&cmd=slot.spin)");
  // In a raw string the backslashes are part of the message, like JSON quoted within JSON. The
  // value itself holds an escaped slash, and has to go as a whole, not just up to the first
  // backslash.
  world.Guard([] { throw std::runtime_error(R"(Refused: {\"access_token\":\"hu\\/sh\"} token=hush)"); });

  const auto reports = TakeReports();
  ASSERT_EQ(reports.size(), 1u);
  const JsonObject& report = reports[0];
  EXPECT_EQ(report.ToString().find("hush"), std::string::npos) << report.ToString();
  EXPECT_EQ(report.GetString("message"), R"(Refused: {\"access_token\":\"...\"} token=...)");
  EXPECT_TRUE(report.GetString("Log").contains("\"uid\":\"7\"")) << report.GetString("Log");
  EXPECT_TRUE(report.GetString("stack").contains("main")) << report.GetString("stack");
  EXPECT_EQ(report.GetString("LogType"), "Exception");
  EXPECT_EQ(report.GetInt("version_apk_int"), 1020300);
  // The default is true, so a missing field fails, too.
  EXPECT_FALSE(report.GetBoolean("isDelete", true));
}

TEST_F(ErrorReportsTest, LeavesOutWhatIsNoNews) {
  ExceptionLogger::Init();
  Log::Warning("A warning");
  Log::Error("Ad failed: ad_not_ready");
  Log::Error("Provider says no_ads");
  // "load_slot" contains "ad_", but not at the beginning of a word, so this is no error of the
  // ads.
  Log::Error("No slot under load_slot");
  Log::Error("Unknown Error");
  EXPECT_EQ(TakeMessages(), "No slot under load_slot|[unimportant]Unknown Error|");

  std::string fromOnePlace;
  // All nine come from one place and count together, though their texts differ. TakeMessages
  // passes 6 seconds each time, so number 8 is logged at 42 seconds, within the period of 60, and
  // 6 to 8 are left out. The extra minute before number 9 lets it through again.
  for (int command = 1; command <= 9; ++command) {
    if (command == 9) world.Pass(60);
    Log::Error("No {0}", command);
    fromOnePlace += TakeMessages();
  }
  EXPECT_EQ(fromOnePlace, "No 1|No 2|No 3|No 4|No 5|No 9|");
}

TEST_F(ErrorReportsTest, WhoIsToldOfAnErrorMayLogItToo) {
  ExceptionLogger::Init();
  const CommandReply::OnError log = [](const std::string& error) { Log::Error("No sale: {0}.", error); };
  const auto fail = [&] { CommandReply::Succeeds([] { throw std::runtime_error("Field not found"); }, log); };
  // The exception is reported, and the line that log writes in the same frame is dropped, as it
  // ends with the same text.
  fail();
  EXPECT_EQ(TakeMessages(), "Field not found|");
  // Frames have passed since the exception, so the same line is now news of its own.
  log("Field not found");
  EXPECT_EQ(TakeMessages(), "No sale: Field not found.|");
}

TEST_F(ErrorReportsTest, CaughtErrorsAreReportedToo) {
  const auto fail = [](const char* message) {
    try {
      throw std::runtime_error(message);
    } catch (...) {
      Log::WriteException();
    }
  };
  // Thrown before there is a logger, and yet it has to arrive once Init has been called.
  fail("before");
  ExceptionLogger::Init();
  fail("after");
  EXPECT_EQ(TakeMessages(), "before|after|");
  // Outside of a catch block there is no current exception to write.
  Log::WriteException();
  EXPECT_EQ(TakeMessages(), "Empty exception.|");
}

TEST_F(ErrorReportsTest, AKilledRunIsReportedAtTheNextStart) {
  world.folder = testing::TempDir() + "ErrorReportsTest." + std::to_string(getpid());
  const auto run = [&](auto end) {
    // The child plays a whole run of the game in a world of its own, on the folder it shares with
    // the parent, which waits for its end.
    const pid_t game = fork();
    if (game != 0) return waitpid(game, nullptr, 0);
    engine::World other;
    other.log.output = nullptr;
    other.folder = world.folder;
    CrashDetector::Init();
    other.Step(1);
    Log::Trace("The last spin");
    // The file written at the start doesn't have the last spin yet.
    CrashDetector::UpdateInfo();
    end(other);
    // Comes after a regular end as well. It keeps destructors from running, which could delete the
    // file, and the child from going on with the tests.
    raise(SIGKILL);
    return 0;
  };
  ExceptionLogger::Init();
  run([](engine::World& other) { other.Quit(); });
  EXPECT_FALSE(engine::Files::Exists(CrashDetector::FILE_NAME));
  run([](engine::World& other) { other.Pause(true); });
  EXPECT_FALSE(engine::Files::Exists(CrashDetector::FILE_NAME));
  run([](engine::World&) {});
  ASSERT_TRUE(engine::Files::Exists(CrashDetector::FILE_NAME));

  CrashDetector::Init();
  const auto reports = TakeReports();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports[0].GetString("message"), CrashDetector::MESSAGE);
  EXPECT_TRUE(reports[0].GetBoolean("isDelete"));
  EXPECT_TRUE(reports[0].GetString("Log").contains("The last spin")) << reports[0].GetString("Log");
  // The pause deletes the file, so coming back finds nothing to report.
  world.Pause(true);
  world.Pause(false);
  EXPECT_EQ(TakeMessages(), "");
  world.Quit();
  std::filesystem::remove_all(world.folder);
}

TEST(KernelPanicTest, PlayersHearOfWhatTheGameCantGoOnWithout) {
  struct Case {
    int memory;
    std::vector<std::string> textureFormats;
    std::string shown;
  };
  for (const auto& [memory, textureFormats, shown] :
       {Case{700, {"ETC2_RGBA8"}, ""}, Case{700, {}, "[Toast] NO_LOC(low_memory)\n"}}) {
    engine::TestWorld world;
    engine::Device::Facts().memory = memory;
    engine::Device::Facts().textureFormats = textureFormats;
    KernelPanic::Init();
    // Logged before panic is initialized, and still to be shown. It fits two filters, of which the
    // first counts, so "never" must not appear.
    Log::Error("disk is full");
    KernelPanic panic;
    panic.filters = {{"RAM too low", "low_memory"}, {"disk", "full_disk"}, {"full", "never"}};
    KernelPanicHandlerAndroidToast toasts;
    panic.Initialize(&toasts);
    // Has the same message for the player as the error before, and must not bring a second toast.
    Log::Error("no disk");
    // Takes the errors logged so far, so that what is read below are only the toasts.
    world.TakeErrors();
    world.Pass(4.5);
    const std::string disk = "[Toast] NO_LOC(full_disk)\n";
    // One toast at a time: when memory is short, that one comes first and the disk has to wait for
    // the next check.
    EXPECT_EQ(world.TakeErrors(), shown.empty() ? disk : shown);
    world.Pass(20);
    EXPECT_EQ(world.TakeErrors(), shown.empty() ? "" : disk);
  }
}

}  // namespace
}  // namespace app

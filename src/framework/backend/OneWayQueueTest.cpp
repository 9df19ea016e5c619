/*
 * Checks that one-way commands reach the server in order, and that failures, pauses, clearing and
 * even a killed process lose none that were saved. Reports carry numbers, and ReportServer writes
 * down each request as one bunch, so a test can compare the whole traffic with a short text such
 * as "1 2 | 3 | ". Time is the world's: the queue looks for work every 5 seconds, which is why
 * many tests pass 6 before they look. The last test forks real processes and kills them at odd
 * moments.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <random>
#include <set>

#include "BackEndRequest.h"
#include "BackendProviderEngine.h"
#include "PlatformNetwork.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/TestServer.h"
#include "framework/log/Log.h"

namespace framework {
namespace {

// A server that writes down the numbers in the reports it gets.
struct ReportServer {
  ReportServer() {
    http.Post(".*", [this](const httplib::Request& request, httplib::Response& response) {
      // Goes with isCommandTypeAsync, which the queue sets on its requests.
      EXPECT_EQ(request.get_param_value("stats"), "on");
      std::string bunch;
      bool isReadable = true;
      for (const JsonObject& command : JsonObject(request.body).GetArray("commands").AsObjects()) {
        const int64_t number = command.GetObject("data").GetInt64("number");
        bunch += std::to_string(number) + " ";
        isReadable &= number != unreadable;
        // Held for one turn of the loop only, since the mutex can't be locked again by the same
        // thread after the loop.
        const std::lock_guard lock(mutex);
        numbers.insert(number);
      }
      const std::lock_guard lock(mutex);
      bunches.push_back(bunch);
      response.set_header("X-Delay", delay);
      // One unreadable number makes the server refuse the whole bunch, without saying which it
      // was.
      response.set_content(isReadable ? reply : R"({"fatalError":{"status":"error","code":411}})",
                           "application/json");
    });
    http.Start();
  }
  std::string TakeBunches() {
    const std::lock_guard lock(mutex);
    std::string log;
    for (const std::string& bunch : std::exchange(bunches, {})) log += bunch + "| ";
    return log;
  }

  std::mutex mutex;
  // A set, as a command may arrive twice: when the game ends after sending it but before the file
  // has changed.
  std::set<int64_t> numbers;
  std::vector<std::string> bunches;
  std::string reply = R"({"commands":[]})";
  std::string delay = "0";  // seconds
  int64_t unreadable = -1;
  engine::TestServer http;
};

void Connect(const std::string& url) {
  engine::Http::UseGameTime(true);
  NetworkService::Init(BackendProviderEngine(), url, 15000);
  // Without a session the queue sends nothing.
  NetworkService::SetupSessionIdentifier("s1");
}
void Report(int64_t number) {
  // Goes through CallOneWay, so the limit on the number of reports doesn't apply.
  BackEndRequest::CallOneWay("systemCommands.trackException", JsonObject{{"number", number}});
}

struct OneWayQueueTest : testing::Test {
  ReportServer server;
  engine::TestWorld world;
};

TEST_F(OneWayQueueTest, SendsInBunchesOnceThereAreSessionAndNetwork) {
  for (int i = 1; i <= 20; ++i) Report(i);
  world.Pass(10);
  Connect(server.http.address);
  // The 25 seconds below end within these 28, the 10 after them go beyond.
  Platform::FlagInternetNotReachable(28);
  world.Pass(25);  // without an error, which would be reported in turn
  EXPECT_EQ(server.TakeBunches(), "");
  world.Pass(10);
  // 20 commands make bunches of 8, 8 and 4.
  EXPECT_EQ(server.TakeBunches(), "1 2 3 4 5 6 7 8 | 9 10 11 12 13 14 15 16 | 17 18 19 20 | ");
  EXPECT_EQ(engine::Files::Read("oneWayCalls.json"), "[]");
}

TEST_F(OneWayQueueTest, SendsWhatFailedAgainAndBeforeTheRest) {
  Connect(server.http.address);
  server.reply = R"({"fatalError":{"status":"error","code":500,"message":"down"}})";
  for (int i = 1; i <= 9; ++i) Report(i);
  world.Pass(6);
  // The failed bunch ends the run, so 9 isn't tried.
  EXPECT_EQ(server.TakeBunches(), "1 2 3 4 5 6 7 8 | ");
  EXPECT_TRUE(world.TakeErrors().starts_with("down\n"));
  server.reply = R"({"commands":[]})";
  Report(10);
  BackEndRequest::Reset();
  // The first try was at 5 seconds, the next is due 20 later. This ends at 24, just before it, and
  // the 3 seconds below reach it.
  world.Pass(18);
  EXPECT_EQ(server.TakeBunches(), "");
  world.Pass(3);
  EXPECT_EQ(server.TakeBunches(), "1 2 3 4 5 6 7 8 | 9 10 | ");
}

TEST_F(OneWayQueueTest, NoticesThatTheSessionIsLostAndWaitsForTheNext) {
  Connect(server.http.address);
  server.reply = R"({"fatalError":{"status":"error","code":401,"message":"lost"}})";
  Report(1);
  world.Pass(6);
  // The reply with code 401 has ended the session, so the report stays in the queue until there is
  // a new one.
  EXPECT_FALSE(NetworkService::IsSessionIntialized());
  EXPECT_EQ(world.TakeErrors().substr(0, 5), "lost\n");
  server.reply = R"({"commands":[]})";
  world.Pass(30);
  NetworkService::SetupSessionIdentifier("s2");
  world.Pass(6);
  EXPECT_EQ(server.TakeBunches(), "1 | 1 | ");
}

TEST_F(OneWayQueueTest, KeepsAllCommandsButOnlyTheNewestReports) {
  for (int i = 0; i < 100; ++i) {
    BackEndRequest::CallOneWay("notification.stat.viewed", JsonObject{{"number", 1000 + i}});
    BackEndRequest::ReportOneWay("systemCommands.trackException", JsonObject{{"number", i}});
  }
  Connect(server.http.address);
  world.Pass(10);
  // All 100 commands and the newest 30 reports, numbered 70 to 99; 69 is the last one pushed out.
  EXPECT_EQ(server.numbers.size(), 130);
  EXPECT_FALSE(server.numbers.contains(69));
}

// An error would be reported in turn, over and over.
TEST_F(OneWayQueueTest, AServerThatDoesNotAnswerIsNoErrorToReport) {
  // Nothing is expected to listen on this port, so the connection fails.
  Connect("http://127.0.0.1:1");
  Report(1);
  world.Pass(60);
  EXPECT_EQ(world.TakeErrors(), "");
}

TEST_F(OneWayQueueTest, OneUnreadableReportHoldsUpNoOther) {
  Connect(server.http.address);
  server.unreadable = 1;
  for (int i = 1; i <= 2; ++i) Report(i);
  world.Pass(6);
  // Refused together, the two go singly: 1 is refused again and dropped, 2 gets through.
  EXPECT_EQ(server.TakeBunches(), "1 2 | 1 | 2 | ");
  EXPECT_NE(world.TakeErrors(), "");
  world.Pass(30);
  // Had the refused report stayed in the queue, it would have come again by now.
  EXPECT_EQ(server.TakeBunches(), "");
}

TEST_F(OneWayQueueTest, OneTooLongReportHoldsUpNoOther) {
  // The server turns longer bodies away before they reach the handler, so neither the bunch of
  // three nor the long report alone shows up among the bunches.
  server.http.set_payload_max_length(1000);
  Connect(server.http.address);
  Report(1);
  BackEndRequest::CallOneWay("systemCommands.trackException", JsonObject{{"Log", std::string(2000, 'x')}});
  Report(3);
  world.Pass(6);
  EXPECT_EQ(server.TakeBunches(), "1 | 3 | ");
  EXPECT_NE(world.TakeErrors(), "");
  world.Pass(30);
  EXPECT_EQ(server.TakeBunches(), "");
}

TEST_F(OneWayQueueTest, SavesWhatIsReportedWhileNoFramesRun) {
  const auto saved = [] { return CommandsPack::Load("oneWayCalls.json").Count(); };
  Report(1);
  world.Pause(true);
  // The pause itself writes the first report, without waiting for the end of a frame. The second,
  // made during the pause, is written at once.
  EXPECT_EQ(saved(), 1);
  Report(2);
  EXPECT_EQ(saved(), 2);
  world.Pause(false);
  Report(3);
  world.Quit();
  Report(4);
  // Quitting has written 3, and 4 was saved directly because no frame follows.
  EXPECT_EQ(saved(), 4);
  EXPECT_TRUE(BackEndRequest::CleanupPack());
  EXPECT_EQ(saved(), 0);
}

TEST_F(OneWayQueueTest, WhatIsClearedWhileItIsSentTakesNothingNewWithIt) {
  Connect(server.http.address);
  // The request leaves at 5 seconds and is answered at about 7, so the clearing at 6 falls in
  // between.
  server.delay = "2";
  Report(1);
  world.Pass(6);
  EXPECT_EQ(server.TakeBunches(), "1 | ");
  EXPECT_TRUE(BackEndRequest::CleanupPack());
  Report(2);
  world.Pass(10);
  // When the answer to 1 arrives, the queue already holds 2 in its place. Removing by count would
  // lose it.
  EXPECT_EQ(server.TakeBunches(), "2 | ");
}

TEST_F(OneWayQueueTest, TellsOfADamagedFile) {
  engine::Files::Write("oneWayCalls.json", "[{");
  // Turns each logged exception into a report, as a game would, so the damaged file itself adds
  // number 0.
  Log::InitExceptionLogger([](const std::exception_ptr&, bool) { Report(0); });
  Report(1);
  world.Step(1);
  EXPECT_EQ(CommandsPack::Load("oneWayCalls.json").Count(), 2);
  Connect(server.http.address);
  world.Pass(20);
  // The error is posted while the queue reads its file and handled in a later step, so 0 comes
  // after 1.
  EXPECT_EQ(server.TakeBunches(), "1 0 | ");
}

// What all processes see: how many reports were made, and which of them before the end of a frame.
struct Progress {
  // Lies in memory shared between the processes, and goes on counting from one child to the next,
  // so no number is used twice.
  std::atomic<int64_t> reported;
  bool saved[100'000];
};

[[noreturn]] void ReportUntilKilled(const std::string& folder, const std::string& url, Progress& progress) {
  engine::World world;
  world.folder = folder;
  Connect(url);
  while (true) {
    const int64_t first = progress.reported;
    // The number is counted before the report is made, so a kill in between leaves one that was
    // never marked as saved.
    for (int i = 0; i < 3; ++i) Report(progress.reported++);
    world.Step(1);
    // Marked only after the frame has ended and the file is written. A kill just before this
    // leaves saved reports unmarked, which the final check allows.
    std::fill(progress.saved + first, progress.saved + progress.reported, true);
  }
}

TEST_F(OneWayQueueTest, LosesNothingHoweverTheGameEnds) {
  const std::string folder = testing::TempDir() + "OneWayQueueTest." + std::to_string(getpid());
  auto& progress = *static_cast<Progress*>(
      mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  // The fixed seed gives the same waits in each run, though not the same moments of death.
  std::mt19937 random(1);
  for (int round = 0; round < 50; ++round) {
    // Waits for up to 29 further reports, but no longer than the child lives: waitpid gives 0 only
    // while it is running.
    const int64_t last = progress.reported + int64_t(random() % 30);
    const pid_t game = fork();
    if (game == 0) ReportUntilKilled(folder, server.http.address, progress);
    while (progress.reported < last && waitpid(game, nullptr, WNOHANG) == 0) usleep(100);
    usleep(random() % 10'000);  // into the frame
    // This signal can't be caught, so the child gets no chance to save on its way out.
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }

  // The parent takes over the folder that the children left and sends what is still in it.
  world.folder = folder;
  Connect(server.http.address);
  BackEndRequest::AddListener(nullptr);  // whatever the game begins with
  world.Pass(60);
  EXPECT_EQ(CommandsPack::Load("oneWayCalls.json").Count(), 0);
  // Makes sure that enough reports were marked; without any, the check below would hold for
  // nothing.
  EXPECT_GT(std::ranges::count(progress.saved, true), 100);
  // Between bools, <= fails only for a report that was saved but never received. Unsaved ones may
  // or may not have arrived.
  for (int64_t number = 0; number < progress.reported; ++number)
    EXPECT_LE(progress.saved[number], server.numbers.contains(number)) << number;
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace framework

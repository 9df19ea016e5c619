/*
 * Checks that players survive a sudden end of the server. One test runs the real program in a
 * process of its own, kills it amid spins and starts it again on the same state; the other puts a
 * torn record at the end of the state file and starts servers within the test. In both, the
 * client's identity is carried from one server to the next.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "TestClient.h"
#include "records/Clock.h"

namespace backend {

// The real program, which stands beside the tests.
class Program {
 public:
  explicit Program(const std::string& state) {
    int pipes[2];
    if (pipe(pipes) != 0) return;
    _process = fork();
    if (_process == 0) {
      dup2(pipes[1], STDOUT_FILENO);
      const auto path = std::filesystem::read_symlink("/proc/self/exe").replace_filename("backend_server");
      const std::string parent = std::to_string(getppid());
      execl(path.c_str(), path.c_str(), "--parent", parent.c_str(), "--state", state.c_str(), nullptr);
      // Reached only if execl fails; _exit leaves without running the tests' own clean-up in the
      // child.
      _exit(1);
    }
    // While this end stayed open here, reading would wait forever for a program that died before
    // its first line, which is its address.
    close(pipes[1]);
    for (char letter; read(pipes[0], &letter, 1) == 1 && letter != '\n';) url += letter;
    close(pipes[0]);
  }
  ~Program() {
    // After Kill the process still holds its number until waitpid, so this second signal can't hit
    // another one.
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
  }
  void Kill() const { kill(_process, SIGKILL); }

  std::string url;

 private:
  pid_t _process = -1;
};

// Whoever got a reply finds that state again, however the program ended.
TEST(KillTest, KeepsWhatWasAnswered) {
  const auto folder = std::filesystem::path(testing::TempDir()) / ("kill" + std::to_string(getpid()));
  const std::string state = folder / "players";
  std::mt19937 random(1);
  std::string session, slotToken;
  Json profile;
  Moment now = 1'800'000'000;  // rises with each spin
  int64_t spins = 0;
  // At least 20 kills and more than 100 answered spins, however early the kills come.
  for (int round = 0; round < 20 || spins <= 100; ++round) {
    const Program program(state);
    TestClient client(program.url);
    if (session.empty()) {
      client.Enter();
      session = client.session;
      slotToken = client.slotToken;
      profile = client.Ask("user.profile");
    }
    client.session = session;
    client.slotToken = slotToken;

    // "now" was raised before the spin that was cut off, so its time marks that spin if it was
    // saved.
    const Json found = client.Ask("user.profile");
    // One spin more may have been carried out, whose reply was cut off.
    if (found != profile) ASSERT_EQ(found["lastActivityAt"], WriteMoment(now)) << found.Write();

    std::string results = "next Starter";  // no bonus game, which would have to be played first
    for (int i = 0; i < 100; ++i) results += " win lose";
    client.http.Post("/switch", results, "text/plain");
    // Declared after the program, it is joined before the program is destroyed, which its thread
    // still uses.
    std::jthread killer;
    profile = found;
    const size_t last = 1 + random() % 20;  // in which it is killed
    for (size_t spin = 0;; ++spin) {
      if (spin == last)
        killer = std::jthread([&, delay = std::chrono::microseconds(random() % 5000)] {
          std::this_thread::sleep_for(delay);
          program.Kill();
        });
      client.time = WriteMoment(++now);
      const Json reply = client.Spin();
      // No reply means the server is gone; "profile" keeps the last state that was answered.
      if (reply.IsNull()) break;
      profile = reply["user"];
      ++spins;
    }
  }
  remove_all(folder);
}

TEST(KillTest, ForgetsAHalfWrittenRecord) {
  const auto folder = std::filesystem::path(testing::TempDir()) / ("half" + std::to_string(getpid()));
  const Options options{.state = folder / "players"};
  Json user;
  {
    const Server server(options);
    TestClient client(server.Url());
    client.CreateUser();
    user = client.user;
  }
  std::ofstream(folder / "players", std::ios::app) << R"({"u1":{"id":1,"uid":"u1","tok)";
  // Twice, since the first start may itself write to the file, and the next one must be able to
  // read that too.
  for (int start = 0; start < 2; ++start) {
    const Server server(options);
    TestClient client(server.Url());
    client.user = user;
    client.StartSession();
    EXPECT_EQ(client.CodeOf("user.profile"), 0);
  }
  remove_all(folder);
}

}  // namespace backend

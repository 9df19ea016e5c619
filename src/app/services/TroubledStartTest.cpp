/*
 * Starts the whole game against a local backend and checks that the player arrives. One test
 * counts the packets of an undisturbed start; the other puts server troubles, resets and kills
 * into three runs in a row. The runs of a round share a server and a folder, so each one finds
 * what the run before it has left.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "TestGame.h"
#include "app/player/User.h"
#include "engine/Random.h"
#include "framework/backend/NetworkService.h"

namespace app {
namespace {

// Starts the services without waiting for them, so that a test can step in while the start is
// under way.
struct StartedGame : TestRun {
  StartedGame(const std::string& folder, const backend::Server& server) : TestRun(folder, server) {
    ServiceProvider::Initialize();
  }
};

struct TroubledStartTest : testing::Test {
  void SetUp() override { std::filesystem::create_directories(folder); }
  void TearDown() override { std::filesystem::remove_all(folder); }
  // The process id keeps test processes that run side by side out of each other's files.
  const std::string folder = testing::TempDir() + "troubled_start_" + std::to_string(getpid());
};

TEST_F(TroubledStartTest, AWaveAsksTheServerOnce) {
  const backend::Server server;
  StartedGame game(folder, server);
  std::vector<int> packs;
  // Listens before IsReadyWithin steps the world, so the first packets are counted too.
  const auto connection = framework::NetworkService::PacketSniffer().Connect(
      [&](const framework::CommandsResult& results) { packs.push_back(results.Count()); });
  ASSERT_TRUE(game.IsReadyWithin(5));
  ASSERT_GE(packs.size(), 3u);
  EXPECT_EQ(packs[0], 1) << "the player is made";
  EXPECT_EQ(packs[1], 1) << "the session opens";
  EXPECT_GE(packs[2], 2) << "at least profile and options travel together";
}

template <class T>
const T& OneOf(engine::Random& random, const std::vector<T>& items) {
  // Range leaves out its upper end, so the index stays inside the list. The list must not be
  // empty.
  return items[size_t(random.Range(0, int(items.size())))];
}

// Commands fail in every way and at any time, the player resets the game, the app is killed: it is always the
// same player who arrives, with all their coins.
TEST_F(TroubledStartTest, ThePlayerAlwaysArrives) {
  const std::vector<std::string> troubles{"fail", "break", "drop", "lose", "hang", "delay"};
  const std::vector<std::string> commands{"user.create",
                                          "session.start",
                                          "user.profile",
                                          "user.getOptions",
                                          "systemCommands.configuration",
                                          "news.update",
                                          "support.page",
                                          "manifest",
                                          "ping",
                                          "*"};
  constexpr int rounds = 5;
  for (int round = 0; round < rounds; ++round) {
    engine::Random random;
    // The round number is the seed, so a failed round draws the same troubles when it is run
    // again. The story tells which they were.
    random.Seed(uint64_t(round));
    // A fresh server and an empty folder belong to the round, not to the run: the three runs below
    // must find one and the same player.
    backend::Server server;
    std::filesystem::remove_all(folder);
    std::string story = "round " + std::to_string(round);
    for (int kill = 0; kill < 3; ++kill) {
      StartedGame game(folder, server);
      // Gives no trouble, one or two.
      for (int i = random.Range(0, 3); i > 0; --i) {
        const std::string& trouble = OneOf(random, troubles);
        const bool hasNumber = trouble == "fail" || trouble == "delay";
        // Makes lines such as "fail news.update 500" or "hang ping". OneOf returns a reference
        // into the temporary list of numbers, which lives until the whole expression is done.
        const std::string line =
            trouble + " " + OneOf(random, commands) +
            (hasNumber ? " " + std::to_string(OneOf<int>(random, {5, 20, 401, 453, 500})) : "");
        story += ", " + line;
        server.Switch(line);
        game.world.Pass(random.Range(0.0f, 40.0f));
        if (random.Range(0, 3) == 0) {
          story += ", reset";
          ServiceProvider::Reset();
        }
      }
      server.Switch("ok");
      // The third run can't be killed, so each round ends with a run that has to arrive. A killed
      // run is destroyed wherever its start happens to be.
      if (kill < 2 && random.Range(0, 2) == 0) {
        story += ", kill";
        game.world.TakeErrors();
        continue;
      }
      ASSERT_TRUE(game.IsReadyWithin(100)) << story;
      EXPECT_EQ(User::UserData()->uid, "u1") << story;
      EXPECT_EQ(User::Money(), 10'000) << story;
      game.world.TakeErrors();
    }
  }
}

}  // namespace
}  // namespace app

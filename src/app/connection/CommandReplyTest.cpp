/*
 * Runs a game against a test server that is told by name which trouble to make, and checks what
 * becomes of a failed command. Fail sends slot.spin into the trouble, keeps the raw error for the
 * tests that judge it, and returns the sentence for the player. The last test goes beyond the
 * texts: it checks that a refused command neither hinders bundle downloads nor keeps the game from
 * noticing that the network is gone.
 */
#include "CommandReply.h"
#include "NetworkStateProvider.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/Answer.h"
#include "engine/content/TestContent.h"
#include "framework/texts/Locale.h"

namespace app {
namespace {

// A game on a server that has bundles to download.
struct CommandReplyTest : testing::Test {
  // The bundles member has packed its files before this body runs, so the server finds them under
  // the path. The game comes last because it needs the server.
  CommandReplyTest() {
    server = std::make_unique<backend::Server>(backend::Options{.bundles = bundles.path});
    game = std::make_unique<TestGame>(*server);
  }

  // The sentence that the player reads when a command meets this trouble.
  std::string Fail(const std::string& trouble) {
    server->Switch(trouble);
    const engine::Answer answer;
    CommandReply::Tell(*ServiceProvider::serverConnection, "slot.spin", {}, answer.Success(),
                       answer.Failure());
    // The answer comes only as the world's time passes; before this call there may be no error to
    // read.
    game->world.Pass(1);
    server->Switch("ok");
    error = answer.Error();
    return CommandReply::Explain(error);
  }
  std::string error;  // as the game knows it

  // Must stay declared before server and game: members are destroyed in reverse order, so the
  // directory is removed only after both are gone.
  struct Bundles {
    Bundles() {
      std::filesystem::create_directories(path);
      for (const auto* name : {"pirates", "gold"})
        engine::PackBundle(engine::TestContent({{"scenes/" + std::string(name) + ".json", "{}"}}),
                           path + "/" + name + ".bundle");
    }
    ~Bundles() { std::filesystem::remove_all(path); }
    // Initialized before the constructor's body uses it, although it is declared below. The
    // process id keeps test runs that go on side by side out of each other's directories.
    const std::string path = testing::TempDir() + "CommandReplyTest." + std::to_string(getpid());
  } bundles;
  std::unique_ptr<backend::Server> server;
  std::unique_ptr<TestGame> game;
};

TEST_F(CommandReplyTest, FailuresAreExplainedToThePlayer) {
  const std::pair<const char*, const char*> cases[] = {{"drop slot.spin", "command_error_1"},
                                                       {"fail slot.spin 12345", "command_error"},
                                                       {"fail slot.spin 453", "command_error_453"}};
  for (const auto& [trouble, key] : cases)
    EXPECT_EQ(Fail(trouble), framework::Locale::GetText(key)) << trouble;
  // Plain text isn't JSON, so CodeOf falls back to ERR_UNDEFINED, which is explained by the shared
  // sentence.
  EXPECT_EQ(CommandReply::Explain("Field not found"), framework::Locale::GetText("command_error"));
}

// Only then nobody knows whether it was done.
TEST_F(CommandReplyTest, ALostAnswerIsNoRefusal) {
  const std::pair<const char*, bool> cases[] = {{"drop slot.spin", true},
                                                {"lose slot.spin", true},
                                                {"break slot.spin", true},
                                                {"fail slot.spin 500", false}};
  for (const auto& [trouble, isLost] : cases) {
    Fail(trouble);
    EXPECT_EQ(CommandReply::IsAnswerLost(error), isLost) << trouble;
  }
  EXPECT_TRUE(CommandReply::IsAnswerLost("Field not found"));
}

TEST_F(CommandReplyTest, ARefusalStopsNoDownloadsAndHidesNoOutage) {
  Fail("fail slot.spin 500");
  server->Switch("fail bundle 500");
  // The first download starts while bundles fail, the second after the server has recovered. Both
  // have to be loaded in the end.
  auto& first = ServiceProvider::slotPreloader->GetLoader("pirates", "pirates");
  auto& second = ServiceProvider::slotPreloader->GetLoader("gold", "gold");
  first.StartPreload();
  game->world.Pass(2);
  server->Switch("ok");
  second.StartPreload();
  game->world.Pass(60);
  EXPECT_TRUE(first.IsLoaded() && second.IsLoaded());

  for (const auto* trouble : {"drop *", "drop ping"}) server->Switch(trouble);
  ServiceProvider::userServices->RequestUserData();
  game->world.Pass(60);
  // A failed ping doesn't replace ErrorsInCommunication, so reaching NoInternet also shows that
  // the refusal from the start of the test no longer holds the state.
  EXPECT_EQ(ServiceProvider::networkStateProvider->CurrentState(), InternetState::NoInternet);
  game->world.TakeErrors();
}

}  // namespace
}  // namespace app

/*
 * Checks that what a server offers depends on its project and on whether it has testers. Each
 * round starts a server with other options and asks as a player who has entered; a code of 0 means
 * that the command was answered.
 */
#include <gtest/gtest.h>

#include "Commands.h"
#include "TestClient.h"

namespace backend {
namespace {

struct Played {
  explicit Played(const Options& options) : server(options), client(server.Url()) { client.Enter(); }

  // Must stand before the client, which is built from its address and is destroyed first.
  Server server;
  TestClient client;
};

// Neither a switch nor the calendar starts what the game never shows, and nothing is given for it.
TEST(ProjectsTest, AnEventRunsOnlyInItsProjects) {
  for (const Project project : {Project::Velmora, Project::Cobbleton, Project::Duskwater}) {
    SCOPED_TRACE(int(project));
    Played game({.project = project});
    game.server.Switch("set events.cashback 3600");
    const bool isThere = project != Project::Duskwater;
    EXPECT_EQ(game.client.CodeOf("cashBack.config"), isThere ? 0 : WrongRequest);
    // Searches the whole answer as text, so the name is found at any depth.
    EXPECT_EQ(game.client.Ask("purchase.configuration").Write().contains("hasCashBack"), isThere);
  }
}

TEST(ProjectsTest, OnlyTestersMayChangeTheirDays) {
  for (const bool hasTesters : {false, true}) {
    Played game({.hasTesters = hasTesters});
    // Switched on in both rounds, so that hasTesters alone decides about the answers.
    game.server.Switch("set events.cashback 3600");
    game.client.Ask("cashBack.config");
    const Json arguments = Json::Object{{"debugSeconds", 5}, {"debugMoney", 0}, {"debugStamps", 0}};
    EXPECT_EQ(game.client.CodeOf("cashBack.debug", arguments), hasTesters ? 0 : WrongRequest);
    EXPECT_EQ(game.client.CodeOf("fortuneWheel.debugChangeDay", Json::Object{{"day", 3}}),
              hasTesters ? 0 : WrongRequest);
  }
}

}  // namespace
}  // namespace backend

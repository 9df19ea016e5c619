/*
 * Tests the offline server from outside, by sending commands through a ServerConnection and
 * reading what comes back. Ask appends the text of either outcome, reply or error, to heard, so
 * that a test has one string to compare. The tests move time on with world.Step and look before
 * and after it. The two features are registered at file level, and each test plays just what it
 * needs.
 */
#include <gmock/gmock.h>

#include "OfflineServer.h"
#include "app/connection/CommandReply.h"
#include "app/connection/ServerConnection.h"
#include "engine/TestWorld.h"

namespace debug {
namespace {

using framework::JsonObject;

// Ask sends 21 as the number, hence the 42 in the tests.
JsonObject Double(const JsonObject& arguments) { return {{"sum", 2 * arguments.GetInt("number")}}; }
JsonObject Refuse(const JsonObject&) { throw std::runtime_error("No more"); }

const OfflineFeature sums("sums", {{"sum.double", Double}, {"sum.refuse", Refuse, 1}});
const OfflineFeature others("others", {{"other.command", Double}});

struct OfflineServerTest : testing::Test {
  engine::TestWorld world;
  app::ServerConnection connection;
  std::string heard;

  void Ask(const std::string& command) {
    app::CommandReply::Send(
        connection, command, {{"number", 21}}, [this](const JsonObject& reply) { heard += reply.ToString(); },
        [this](const framework::BackEndResult& result) { heard += result.ToString(); });
  }
};

// The connection has no session: what goes on to the server fails.
TEST_F(OfflineServerTest, AnswersWhatItPlaysAndNothingElse) {
  OfflineServer& server = OfflineServer::Current();
  server.Play("sums");
  server.Pretend("pretended", {{"coins", 5}});
  Ask("sum.double");
  Ask("pretended");
  EXPECT_EQ(heard, "") << "as from a server, the answer comes later";
  world.Step(0.1);
  EXPECT_EQ(heard, R"({"sum":42}{"coins":5})");

  heard.clear();
  Ask("sum.refuse");
  // Half a second is short of the one second that sum.refuse takes; the next step makes it 1.1 in
  // all.
  world.Step(0.5);
  EXPECT_EQ(heard, "");
  world.Step(0.6);
  EXPECT_THAT(heard, testing::HasSubstr("No more"));

  heard.clear();
  server.StopPretending("pretended");
  // The first is no longer pretended, and the second belongs to a feature that isn't played, so
  // Find has neither.
  for (const char* const command : {"pretended", "other.command"}) {
    heard.clear();
    Ask(command);
    EXPECT_THAT(heard, testing::HasSubstr("Session not initialized")) << command;
  }
}

TEST_F(OfflineServerTest, WhatIsPlayedComesBackAfterAPretence) {
  OfflineServer& server = OfflineServer::Current();
  // The pretence hides the played command without replacing it: afterwards Double answers again
  // with 42, not with the 5 coins.
  server.Play("others");
  server.Pretend("other.command", {{"coins", 5}});
  server.StopPretending("other.command");
  Ask("other.command");
  world.Step(0.1);
  EXPECT_EQ(heard, R"({"sum":42})");
}

// The game tells the server, too, what the player has seen.
TEST_F(OfflineServerTest, NobodyRemembersWhatWasSeenOfMadeUpThings) {
  // This first goes to the connection and fails without a step. Pretend then sets up the offline
  // server, whose constructor already has an answer for user.setOption.
  Ask("user.setOption");
  EXPECT_THAT(heard, testing::HasSubstr("Session not initialized"));
  heard.clear();
  OfflineServer::Current().Pretend("pretended", {{"coins", 5}});
  Ask("user.setOption");
  world.Step(0.1);
  EXPECT_EQ(heard, "{}");
}

TEST_F(OfflineServerTest, TellsWhatThereIs) {
  try {
    OfflineServer::Current().Play("sums,nonsense");
    FAIL();
  } catch (const std::invalid_argument& error) {
    // The message names the unknown part and lists the known ones, each after a space, hence "
    // sums".
    EXPECT_THAT(error.what(), testing::AllOf(testing::HasSubstr("nonsense"), testing::HasSubstr(" sums")));
  }
}

}  // namespace
}  // namespace debug

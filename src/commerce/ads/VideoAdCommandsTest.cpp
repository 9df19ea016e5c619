/*
 * Plays three commands against a test connection, answers each by hand and checks what the
 * callbacks get, what is sent and what is written as an error.
 */
#include "VideoAdCommands.h"
#include "app/connection/CommandsTest.h"

namespace commerce {

using namespace app;

namespace {

struct VideoAdCommandsTest : CommandsTest {};

TEST_F(VideoAdCommandsTest, AdsTellTheirOutcome) {
  VideoAdCommands command(connection);
  AdConfig::Link config;
  command.GetAdConfig(Keep(config), Note("failed"));
  // 5000000000 doesn't fit into 32 bits, so this checks the width of money, too.
  connection.Answer(R"({"id": "7", "config": {"unusedShow": 2, "points": [{"show": 1, "money": 5000000000}],
                        "providers": ["AdMob:1"], "providersInterstitial": []}})");
  EXPECT_EQ(config->checkPoints.at(0).money, 5'000'000'000);
  EXPECT_EQ(config->id, "7");

  command.AdTrack(AdTrackType::Start, Note("tracked"), "bank", "AdMob", "", Note("failed"));
  EXPECT_EQ(ArgsAsText(), R"({"add":0,"start":1,"complete":0,"source":"bank","provider":"AdMob","id":""})");
  connection.Answer("offline");
  command.ClaimReward(Note("claimed"), Note("failed"));
  // Valid JSON without a configuration is a failure as well and adds the second "failed".
  connection.Answer("{}");
  EXPECT_EQ(log, "failed failed ");
  EXPECT_EQ(world.TakeErrors(), "The reply has no configuration of ads\n");
}

}  // namespace
}  // namespace commerce

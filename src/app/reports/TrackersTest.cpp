/*
 * Feeds each tracker with repeats and checks what gets through its filter. Three of them write to
 * a test connection, whose recorded calls are read back; the frame rates are read from the log.
 */
#include <gmock/gmock.h>

#include "FPSAnalyticsTracker.h"
#include "MusicVolumeTracker.h"
#include "SoundSwitchTracker.h"
#include "WindowActionTracker.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace app {
namespace {

using testing::ElementsAre;

// What repeats itself stays off the network.
struct TrackersTest : testing::Test {
  engine::TestWorld world;
  TestConnection connection;

  // Empties the recorded calls as it reads them, so a further check would see only newer ones.
  std::vector<std::string> Sent(const std::string& argument) {
    std::vector<std::string> values;
    for (const auto& call : std::exchange(connection.calls, {}))
      values.push_back(call.args.GetString(argument));
    return values;
  }
};

TEST_F(TrackersTest, MusicVolume) {
  MusicVolumeTrackerCached tracker(std::make_unique<MusicVolumeTracker>(connection));
  // 150 is sent as 100 and its repeat dropped. 100 differs from 150 and is sent, and -5 arrives as
  // 0.
  for (const int volume : {150, 150, 100, -5}) tracker.TrackVolume(volume);
  EXPECT_THAT(Sent("volume"), ElementsAre("100", "100", "0"));
}

TEST_F(TrackersTest, SoundSwitch) {
  SoundSwitchTrackerCached tracker(std::make_unique<SoundSwitchTracker>(connection));
  // The first value only sets the state, so the two changes after it are what arrives.
  for (const bool on : {true, true, false, false, true}) tracker.TrackSoundSwitch(on);
  EXPECT_THAT(Sent("action"), ElementsAre("0", "1"));
}

TEST_F(TrackersTest, WindowActions) {
  WindowActionTrackerCached tracker(std::make_unique<WindowActionTracker>(connection));
  // Only the last action counts for a repeat: after "close", "open" is sent again.
  for (const auto* action : {"open", "open", "close", "open"})
    tracker.TrackWindowAction("bank", action, nullptr, nullptr);
  EXPECT_THAT(Sent("action"), ElementsAre("open", "close", "open"));
}

TEST_F(TrackersTest, FramesPerSecond) {
  std::vector<std::string> lines;
  const auto log = world.log.Written.Connect([&](const auto& line) {
    if (line.message.starts_with("[FPS]")) lines.push_back(line.message);
  });
  FPSAnalyticsTrackerOnlyOnce tracker(std::make_unique<FPSAnalyticsTracker>());
  tracker.TrackFPS({"Lobby", "", 30, 60.126f, 50, 55});
  // Dropped for its scene and tag, although the numbers differ.
  tracker.TrackFPS({"Lobby", "", 10, 20, 15, 15});
  tracker.TrackFPS({"Lobby", "spin", 1, 2, 1, 1});
  EXPECT_THAT(lines, ElementsAre("[FPS] Scene:Lobby Tag: Min:30.00 Max:60.13 Avg:50.00 Megian:55.00",
                                 "[FPS] Scene:Lobby Tag:spin Min:1.00 Max:2.00 Avg:1.00 Megian:1.00"));
}

}  // namespace
}  // namespace app

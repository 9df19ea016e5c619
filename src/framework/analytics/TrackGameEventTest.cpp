/*
 * Checks the delivery of events: the length of the history, the global user id, a tracker that
 * throws, and the older Tracker front with its own replay. Recorders take the place of the
 * services and keep what they are given. Each test has a world of its own, so its trackers and
 * history start empty.
 */
#include "TrackGameEvent.h"
#include "engine/TestWorld.h"
#include "framework/frame/EventDispatcher.h"
#include "framework/log/Log.h"
#include "framework/spare/analytics/Tracker.h"

namespace framework {
namespace {

struct TrackGameEventTest : testing::Test {
  engine::TestWorld world;
};

// Notes the event first and throws afterwards, so even a failing recorder shows what reached it.
struct Recorder : engine::Object, IGameEventsTracker {
  void LogEvent(const std::string& name, const IParcel& parameters) override {
    names.push_back(name);
    last = parameters;
    if (fails) throw std::runtime_error("broken");
  }
  std::vector<std::string> names;
  Parcel last;
  bool fails = false;
};

// Of 150 events the first 51 have gone, so the replay runs from 52 to 150, which makes 99. A
// tracker that doesn't ask for the history gets none of it.
TEST_F(TrackGameEventTest, LateTrackersGetTheLast99Events) {
  for (int i = 1; i <= 150; ++i) TrackGameEvent::LogEvent(std::to_string(i), {});
  Recorder late, latest;
  TrackGameEvent::AddTracker(&late, true);
  TrackGameEvent::AddTracker(&latest, false);
  ASSERT_EQ(late.names.size(), 99u);
  EXPECT_EQ(late.names.front() + " " + late.names.back(), "52 150");
  EXPECT_TRUE(latest.names.empty());
  EXPECT_TRUE(TrackGameEvent::ContainsTracker(&latest));
}

TEST_F(TrackGameEventTest, EventsCarryTheUser) {
  Recorder failing, tracker;
  // The failing tracker joins first, so its exception comes before the other one's turn.
  failing.fails = true;
  TrackGameEvent::AddTracker(&failing, true);
  TrackGameEvent::AddTracker(&tracker, true);
  int reported = 0;
  // Counts the exceptions that the log gets to see, since none of them reaches the test.
  Log::InitExceptionLogger([&](const auto&, bool) { ++reported; });

  TrackGameEvent::SetUserId("17");
  TrackGameEvent::LogShowScreen("Lobby");
  EXPECT_EQ(tracker.last.GetString("user_id") + tracker.last.GetString("scene_name"), "17Lobby");
  // One event has been logged so far, and one tracker failed on it.
  EXPECT_EQ(reported, 1);

  TrackGameEvent::SetUserId("");
  TrackGameEvent::LogInAppPurchase("coins", 1, 4.99, "USD", "t1");
  const auto purchase = ParametersInAppPurchase::Read(tracker.last);
  EXPECT_EQ(purchase.itemId + purchase.currency + purchase.transactionId, "coinsUSDt1");
  EXPECT_EQ(purchase.price, 4.99);
  // The three are item_id, currency and transaction_id. The scene of the event before isn't among
  // them either, as it went into a copy of the globals.
  EXPECT_EQ(tracker.last.strings.size(), 3u) << "neither a user nor empty texts";

  EventDispatcher::Instance();
  world.Pause(true);
  // The pause itself logs nothing, so the purchase is still the last event; app_open comes with
  // the return.
  EXPECT_EQ(tracker.names.back(), "ecommerce_purchase");
  world.Pause(false);
  EXPECT_EQ(tracker.names.back(), "app_open");
}

// Throws on a purchase and leaves no text for it, so the log shows whether the calls after it
// still arrive.
struct OldRecorder : engine::Object, ITracker {
  void SetUserId(const std::string& id) override { log += "user " + id + " "; }
  void LevelUp(int level) override { log += "level " + std::to_string(level) + " "; }
  void InAppPurchase(const std::string&, int, float, const std::string&, const std::string&) override {
    throw std::runtime_error("broken");
  }
  void PlayerReachGoal() override { log += "goal "; }
  void TutorialComplete() override { log += "tutorial "; }
  void SocialLogin(const std::string& network, const std::string&, const std::string&) override {
    log += network + " ";
  }
  void ShowScreen(const std::string& screen) override { log += screen + " "; }
  std::string log;
};

TEST_F(TrackGameEventTest, TheOldFrontReplaysEverything) {
  OldRecorder early, late;
  Tracker::Add(&early, true);
  Tracker::SetUserId("17");
  Tracker::InAppPurchase("coins", 1, 5, "USD", "t1");
  Tracker::LevelUp(3);
  Tracker::PlayerReachGoal();
  Tracker::Add(&late, true);
  // The purchase between the user and the level failed in the replay too, without stopping what
  // follows. The late tracker ends up with the same text as the early one, which heard it all
  // live.
  EXPECT_EQ(late.log, "user 17 level 3 goal ");
  EXPECT_EQ(early.log, late.log);
}

}  // namespace
}  // namespace framework

/*
 * Drives the event services together through a test world without a window. Subscribers write
 * words into a shared log, whose text then proves both that an event came and in which order.
 * Errors thrown by subscribers are collected by the world and counted or compared at the end.
 */
#include "AppInBackgroundService.h"
#include "ApplicationGlobalEvents.h"
#include "EventDispatcher.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "framework/spare/frame/AppPauseEventService.h"
#include "framework/spare/frame/Timer.h"
#include "framework/spare/log/MemoryCrashDetector.h"

namespace framework {
namespace {

struct ApplicationEventsTest : testing::Test {
  engine::TestWorld world;
  engine::Connections connections;
  std::string log;
};

TEST_F(ApplicationEventsTest, ALoopWithoutAWindowRunsAllInOrder) {
  ApplicationGlobalEvents::Init();
  // The second Init must change nothing, or the log might show pause and resume twice.
  ApplicationGlobalEvents::Init();
  const auto note = [&](std::string text) { return [&, text = text + " "] { log += text; }; };
  connections += ApplicationGlobalEvents::OnPause().Connect(note("pause"));
  connections += ApplicationGlobalEvents::OnResume().Connect(note("resume"));
  connections += AppPauseEventService::Instance().Paused.Connect(
      [&](bool paused) { log += paused ? "away " : "back "; });
  auto& dispatcher = *EventDispatcher::Instance();
  connections += dispatcher.OnUpdate.Connect(note("frame"));
  connections += dispatcher.OnLateUpdate.Connect(note("late"));
  dispatcher.AddSingleCall(note("once"));
  // The delay of 2 seconds is over in the second step, so the timer speaks there, after that
  // step's frame.
  Timer::Instance().AddDelayCall(note("timer"), 2);

  world.Step(1);
  world.Step(1);
  world.Pause(true);
  world.Pause(false);
  world.Step(1);
  world.Quit();
  // Quitting gives away twice, once for the quit and once for the dispatcher's pause after it, but
  // no pause from the global events.
  EXPECT_EQ(log, "once frame late frame timer late away pause back resume frame late away away ");
}

TEST_F(ApplicationEventsTest, AFailingSubscriberSilencesNobody) {
  ApplicationGlobalEvents::Init();
  const auto subscribe = [&](auto& event, const std::string& name) {
    // The broken subscriber is connected first, so the word of the second one shows that the error
    // didn't stop the event.
    connections += event.Connect([](auto&&...) { throw std::runtime_error("broken"); });
    connections += event.Connect([&, name](auto&&...) { log += name + " "; });
  };
  auto& dispatcher = *EventDispatcher::Instance();
  subscribe(dispatcher.OnFixedUpdate, "fixed");
  subscribe(dispatcher.OnUpdate, "frame");
  subscribe(dispatcher.OnLateUpdate, "late");
  subscribe(dispatcher.OnLevelChanged, "changed");
  subscribe(dispatcher.OnLevelLoadedIndex, "index");
  subscribe(dispatcher.OnLevelLoaded, "loaded");
  subscribe(dispatcher.OnAppPaused, "paused");
  subscribe(AppPauseEventService::Instance().Paused, "away");
  subscribe(ApplicationGlobalEvents::OnPause(), "pause");
  subscribe(ApplicationGlobalEvents::OnResume(), "resume");

  // This source offers an empty scene for whatever name is asked, which lets Lobby load without
  // any content.
  world.scenes.sources.push_back([](auto) { return [](engine::SceneObject&) {}; });
  world.scenes.Load("Lobby");
  // One step of 0.02 seconds is just enough for one fixed update.
  world.Step(0.02);
  world.Pause(true);
  world.Pause(false);
  EXPECT_EQ(log, "fixed frame late changed index loaded paused away pause paused away resume ");
  // One error comes with each word of the log: six from the step, then three from the pause and
  // three from the return.
  EXPECT_EQ(std::ranges::count(world.TakeErrors(), '\n'), 12);
}

TEST_F(ApplicationEventsTest, BackgroundRequestsAreCounted) {
  AppInBackgroundUniqueGuard guard;
  // The guard holds nothing yet, so this doesn't reach the service and adds no error to the one
  // expected at the end.
  guard.TryToRelease();
  guard.TryToAcquire();
  guard.TryToAcquire();
  AppInBackgroundService::Acquire();
  // The guard's two calls count as one request, and the direct one makes two.
  EXPECT_EQ(AppInBackgroundService::RefCount(), 2);
  guard.TryToRelease();
  EXPECT_TRUE(AppInBackgroundService::RunInBackground());
  AppInBackgroundService::Release();
  EXPECT_FALSE(AppInBackgroundService::RunInBackground());
  // The count is already 0, so this is the release that gets reported.
  AppInBackgroundService::Release();
  EXPECT_EQ(world.TakeErrors(), "[AppInBackgroundService] Release() is prior to Acquire() call\n");
}

TEST_F(ApplicationEventsTest, ACrashLeavesItsMark) {
  MemoryCrashDetector first;
  EXPECT_FALSE(first.HadCrashOnPreviousLaunch());
  // The first detector is still at work, so its mark looks to the second like that of a run that
  // ended badly.
  EXPECT_TRUE(MemoryCrashDetector().HadCrashOnPreviousLaunch());
  first.OnApplicationPause(true);
  // The mark is gone while the app is paused, so a run that ends in the background doesn't count
  // as a crash.
  EXPECT_FALSE(engine::Files::Exists("crash_mark"));
  first.OnApplicationPause(false);
  EXPECT_TRUE(engine::Files::Exists("crash_mark"));
}

}  // namespace
}  // namespace framework

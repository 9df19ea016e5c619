/*
 * Tests the dispatcher's single calls, events and order, along with the services built on it. Each
 * step of the world is one frame, and most steps have length 0, since only fixed updates depend on
 * the time. Callbacks write words into a log that Take returns and empties, so each check sees
 * just what happened since the last one.
 */
#include "AppPauseEventService.h"
#include "ApplicationGlobalEvents.h"
#include "EventDispatcher.h"
#include "StateUpdater.h"
#include "TestEventDispatcher.h"
#include "engine/TestWorld.h"

namespace framework {
namespace {

// The order of the members matters: the world must exist before the dispatcher is asked for, and
// the connections end before the world does.
struct EventDispatcherTest : testing::Test {
  engine::TestWorld world;
  engine::Connections connections;
  EventDispatcher& dispatcher = *EventDispatcher::Instance();
  std::string log;

  std::string Take() { return std::exchange(log, ""); }
};

// Being an engine object lets a callback notice that its caller is gone.
struct Caller : engine::Object {
  explicit Caller(std::string& log) : log(log) {}
  void First() { log += "first "; }
  void Fail() { throw std::runtime_error("broken"); }
  void Last() { log += "last "; }
  void Again() {
    log += "again ";
    // Asks for itself while it is running, which must lead to one call in each frame and not to an
    // endless loop in the first.
    EventDispatcher::Instance()->AddSingleCall({this, &Caller::Again});
  }
  std::string& log;
};

TEST_F(EventDispatcherTest, SingleCallsRunOnceBeforeTheFrame) {
  connections += dispatcher.OnUpdate.Connect([&] { log += "frame "; });
  Caller caller(log);
  dispatcher.AddSingleCall({&caller, &Caller::First});
  dispatcher.AddSingleCall({&caller, &Caller::First});
  // The same call is now asked for twice as a weak one and once as a strong one, yet it may run
  // only once.
  dispatcher.AddSingleCall({&caller, &Caller::First}, true);
  dispatcher.AddSingleCall({&caller, &Caller::Again});
  world.Step(0);
  EXPECT_EQ(Take(), "first again frame ");
  world.Step(0);
  EXPECT_EQ(Take(), "again frame ");

  dispatcher.AddSingleCall({&caller, &Caller::Last}, true);
  dispatcher.AddSingleCall([&] { log += "cleared "; });
  // Drops the lambda and also the waiting Again, while the strong Last stays.
  dispatcher.ClearWeekCalls();
  world.Step(0);
  EXPECT_EQ(Take(), "last frame ");

  dispatcher.AddSingleCall({&caller, &Caller::First});
  dispatcher.AddSingleCall({&caller, &Caller::Fail});
  dispatcher.AddSingleCall({&caller, &Caller::Last});
  // The error in the second call skips Last and the frame event. The step after it shows that Last
  // isn't made up for.
  world.Step(0);
  EXPECT_EQ(Take(), "first ") << "the error takes the rest of its frame along";
  EXPECT_EQ(world.TakeErrors(), "broken\n");
  world.Step(0);
  EXPECT_EQ(Take(), "frame ");

  dispatcher.AddSingleCall({&caller, &Caller::First});
  dispatcher.AddSingleCall({&caller, &Caller::First}, true);
  // The first removal takes the strong entry and the second takes the weak one, so the third finds
  // nothing.
  EXPECT_TRUE(dispatcher.RemoveSingleCall({&caller, &Caller::First}));
  EXPECT_TRUE(dispatcher.RemoveSingleCall({&caller, &Caller::First}));
  EXPECT_FALSE(dispatcher.RemoveSingleCall({&caller, &Caller::First}));
  { dispatcher.AddSingleCall({std::make_unique<Caller>(log).get(), &Caller::First}); }
  // The caller was destroyed at the end of the statement above, before its call came up.
  world.Step(0);
  EXPECT_EQ(Take(), "frame ") << "a caller that is gone isn't called";
}

TEST_F(EventDispatcherTest, AFailingFixedStepHoldsNobodyUp) {
  int steps = 0;
  connections += dispatcher.OnFixedUpdate.Connect([&] {
    // Throws in the first fixed step only. That step comes before the frame event, so an error
    // that got through would cost the first "frame" too.
    if (++steps == 1) throw std::runtime_error("broken");
  });
  connections += dispatcher.OnUpdate.Connect([&] { log += "frame "; });
  for (int i = 0; i < 2; ++i) world.Step(0.02);
  EXPECT_EQ(steps, 2);
  EXPECT_EQ(Take(), "frame frame ");
  EXPECT_EQ(world.TakeErrors(), "broken\n");
}

TEST_F(EventDispatcherTest, CallsForTheNextFrameSurviveAnError) {
  const auto& test = world.Root().AddChild("test").Add<TestEventDispatcher>();
  // Three frames bring three calls and three errors, so a failure in one frame doesn't use up the
  // call for the next.
  for (int i = 0; i < 3; ++i) world.Step(0);
  EXPECT_EQ(test.CallCounter(), 3);
  EXPECT_EQ(world.TakeErrors(), "real exception\nreal exception\nreal exception\n");
}

TEST_F(EventDispatcherTest, TellsOfPauseQuitAndScenes) {
  world.scenes.sources.push_back([](auto) { return [](engine::SceneObject&) {}; });
  // The position in this list is the index reported: 0 for Start and 1 for Lobby.
  world.scenes.builtIn = {"Start", "Lobby"};
  connections +=
      dispatcher.OnLevelLoadedIndex.Connect([&](int index) { log += std::to_string(index) + " "; });
  connections += dispatcher.OnLevelLoaded.Connect([&] { log += "loaded "; });
  connections +=
      dispatcher.OnLevelChanged.Connect([&](const std::string& previous, engine::SceneObject& current) {
        log += previous + ">" + current.name + " ";
      });
  connections += dispatcher.OnAppPaused.Connect([&](bool paused) { log += paused ? "paused " : "resumed "; });
  connections += dispatcher.OnAppQuit.Connect([&] {
    log += EventDispatcher::AppQuitting() ? "quit " : "";
    throw std::runtime_error("broken");
  });
  world.scenes.Load("Lobby");
  world.Step(0);
  // No scene was active before, so the previous name is empty. The change of the active scene is
  // told before the loading.
  EXPECT_EQ(Take(), ">Lobby 1 loaded ");
  world.scenes.LoadAdditive("Slot");
  world.Step(0);
  // An additive scene neither replaces the others nor becomes the active one, so nothing is told.
  EXPECT_EQ(Take(), "");
  world.scenes.Load("Start");
  world.Step(0);
  EXPECT_EQ(Take(), "Lobby>Start 0 loaded ") << "the dispatcher outlives the scenes";

  world.Pause(true);
  world.Pause(false);
  EXPECT_EQ(Take(), "paused resumed ");
  // The subscriber to the quit throws, and the pause must still follow. AppQuitting is already
  // true at that moment.
  world.Quit();
  EXPECT_EQ(Take(), "quit paused ") << "whoever saves on a pause still can";
  EXPECT_EQ(world.TakeErrors(), "broken\n");
}

TEST_F(EventDispatcherTest, AFailingSubscriberSilencesNoOther) {
  const auto listen = [&](auto& event, const std::string& name) {
    // Connected ahead of the one that logs, so that its error would silence the other if it
    // weren't caught in between.
    connections += event.Connect([](const auto&...) { throw std::runtime_error("broken"); });
    connections += event.Connect([&, name](const auto&...) { log += name + " "; });
  };
  ApplicationGlobalEvents::Init();
  listen(dispatcher.OnUpdate, "update");
  listen(dispatcher.OnLateUpdate, "late");
  listen(dispatcher.OnAppPaused, "paused");
  listen(ApplicationGlobalEvents::OnPause(), "pause");
  listen(ApplicationGlobalEvents::OnResume(), "resume");
  // The service is first used here, after the subscribers to OnAppPaused, which is why its word
  // follows theirs in the log.
  listen(AppPauseEventService::Instance().Paused, "service");
  world.Step(0);
  world.Pause(true);
  world.Pause(false);
  EXPECT_EQ(Take(), "update late paused service pause paused service resume ");
  // Two errors come from the frame, three from the pause and three from the return.
  EXPECT_EQ(std::ranges::count(world.TakeErrors(), '\n'), 8);
}

class Badge : public StateUpdater {
 public:
  void OnUpdateState() override {
    *log += std::to_string(order) + " ";
    // The flag is cleared as it is read, so the badge asks for one more turn and then rests.
    if (std::exchange(again, false)) UpdateState(true);
  }
  std::string* log = nullptr;
  bool again = false;
};

TEST_F(EventDispatcherTest, StateIsRefreshedByOrder) {
  for (const int order : {5, 1, 3})
    world.Root().AddChild("badge").Add<Badge>([&](Badge& badge) {
      badge.order = order;
      badge.log = &log;
      badge.applyOnStart = true;
      // Only the badge with order 3 asks again, so it stands alone in the second frame's log.
      badge.again = order == 3;
    });
  world.Step(0);
  EXPECT_EQ(Take(), "1 3 5 ");
  world.Step(0);
  EXPECT_EQ(Take(), "3 ") << "one that asks while it is refreshed gets its next turn";

  const auto badges = world.Root().FindAll<Badge>();
  // The requests are made late in the frame, so the next frame serves them. That is why two steps
  // log a single round.
  connections += dispatcher.OnLateUpdate.Connect([&] {
    for (const auto& badge : badges)
      if (badge) badge->UpdateState(true);
    // The first badge found is the one with order 5. It goes with its request still waiting, and
    // the other two must get their turns all the same.
    if (badges[0]) badges[0]->Owner().Destroy();
  });
  world.Step(0);
  world.Step(0);
  EXPECT_EQ(Take(), "1 3 ") << "one that has gone keeps none from its turn";
}

}  // namespace
}  // namespace framework

/*
 * Runs the timer, the countdown, the coroutine runner, the lock and the priorities in a test world
 * whose clock moves only by Step(). Callbacks note the game time of their calls, and the tests
 * compare these notes with the expected times. Errors raised inside callbacks and tasks do not
 * reach the test directly; they are collected by the world and fetched with TakeErrors().
 */
#include "CoroutineExecutor.h"
#include "MultipleLock.h"
#include "ThreadPriorityWrapper.h"
#include "Timer.h"
#include "engine/TestWorld.h"
#include "framework/frame/CountdownTimer.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

struct TimerTest : testing::Test {
  engine::TestWorld world;
  // The timer is kept per world, so the world must be declared before it.
  Timer& timer = Timer::Instance();
};

struct Clock : engine::Object {
  void Tick() { times.push_back(engine::World::Current().Now().game); }
  void TickAndFail() {
    Tick();
    throw std::runtime_error("broken");
  }
  // Removes itself and adds itself again from within its own call, until it has been called twice.
  void StartAgain() {
    Tick();
    Timer::Instance().Remove({this, &Clock::StartAgain});
    if (times.size() < 2) Timer::Instance().AddDelayCall({this, &Clock::StartAgain}, 1);
  }
  std::vector<double> times;
};

TEST_F(TimerTest, CallsWhenDue) {
  struct Case {
    double period;
    int calls;
    double frame;
    std::vector<double> times;
  };
  // With a period of 1 and frames of 0.75, calls due at 1, 2, 3 and 4 come at 1.5, 2.25, 3 and
  // 4.5, the first frames not before them.
  const std::vector<Case> cases{
      {2, 1, 0.5, {2}},       {1, 3, 0.5, {1, 2, 3}}, {1, 0, 0.5, {1}}, {1, -1, 0.75, {1.5, 2.25, 3, 4.5}},
      {1, -1, 2.5, {2.5, 5}},  // once a frame, however late
  };
  for (const auto& [period, calls, frame, times] : cases) {
    // A world per case gives a fresh timer through Instance(); the fixture's timer belongs to the
    // outer world.
    engine::TestWorld own;
    Clock clock;
    Timer::Instance().Add({&clock, &Clock::Tick}, period, calls);
    while (own.Now().game < 4.5) own.Step(frame);
    // The frame lengths are exact in binary, so times can be compared without a tolerance.
    EXPECT_EQ(clock.times, times) << calls << " calls each " << period;
    EXPECT_EQ(Timer::Instance().HasCallback({&clock, &Clock::Tick}), calls < 0);
  }
}

TEST_F(TimerTest, NobodyIsCalledWithTheOthers) {
  Clock late, often;
  timer.AddDelayCall({&late, &Clock::Tick}, 2.5);
  timer.AddTickTimer({&often, &Clock::Tick}, 1);
  for (int i = 0; i < 4; ++i) world.Step(1);
  // Due at 2.5, it must not be called along with the other at 2, but in the first frame after its
  // time.
  EXPECT_EQ(late.times, std::vector<double>{3});
  EXPECT_EQ(often.times, (std::vector<double>{1, 2, 3, 4}));
}

TEST_F(TimerTest, CallbacksMayChangeIt) {
  Clock failing, restarted, removed;
  timer.AddTickTimer({&failing, &Clock::TickAndFail}, 1);
  timer.AddDelayCall({&restarted, &Clock::StartAgain}, 1);
  // All four are due in the same frame, and this one runs before the entry it removes, which is by
  // then already in the copy being walked.
  timer.AddDelayCall([&] { timer.Remove({&removed, &Clock::Tick}); }, 1);
  timer.AddDelayCall({&removed, &Clock::Tick}, 1);
  EXPECT_THROW(timer.AddTickTimer({&removed, &Clock::Tick}, 5), Error);
  for (int i = 0; i < 4; ++i) world.Step(1);
  EXPECT_EQ(failing.times, std::vector<double>{1});
  EXPECT_EQ(world.TakeErrors(), "broken\n");
  EXPECT_EQ(restarted.times, (std::vector<double>{1, 2}));
  EXPECT_EQ(removed.times, std::vector<double>{});
}

TEST_F(TimerTest, CountsDown) {
  CountdownTimer countdown(5);
  world.Step(6);
  EXPECT_FALSE(countdown.TimeIsUp()) << "not started";
  countdown.Start();
  world.Step(3);
  countdown.Start();  // the countdown runs already
  // Three of five seconds are used up, and the second Start() did not begin anew. The three
  // seconds after Stop() do not count, which leaves 2.
  countdown.Stop();
  world.Step(3);
  EXPECT_EQ(countdown.SecondsRemaining(), 2);
  countdown.Start();
  world.Step(2);
  EXPECT_TRUE(countdown.TimeIsUp());
  countdown.Reset(10);
  world.Step(1);
  // Reset() also stops the countdown, so the second that passed takes nothing from the 10.
  EXPECT_EQ(countdown.SecondsRemaining(), 10);
}

struct Waiting : CoroutineExecutor::CoroutineWrapper {
  explicit Waiting(double seconds) : seconds(seconds) {}
  engine::Task<> Run() override { return Wait(seconds); }
  // A static coroutine copies its argument into its own frame, so it does not depend on the
  // wrapper staying alive.
  static engine::Task<> Wait(double seconds) {
    co_await engine::Seconds(seconds);
    // Of the waits of 1 and 2 seconds in the test, the longer one fails, so that both ways of
    // ending are covered.
    if (seconds > 1) throw std::runtime_error("broken");
  }
  double seconds;
};
class Host : public engine::Component {};

TEST_F(TimerTest, RunnerWaitsForAllTasks) {
  Host& host = world.Root().AddChild("host").Add<Host>();
  CoroutineExecutorRunnerBuilder builder;
  for (const double seconds : {1, 2})
    builder.Add(std::make_shared<CoroutineExecutor>(std::make_shared<Waiting>(seconds), &host));
  auto runner = builder.Build();
  const auto task = host.Run(runner.Run());
  world.Step(1);
  world.Step(1);
  // The longer task is over after two seconds, but the runner waits one more frame after finding
  // none in progress.
  EXPECT_TRUE(task.IsRunning());
  world.Step(1);
  world.Step(1);
  EXPECT_FALSE(task.IsRunning());
  EXPECT_EQ(world.TakeErrors(), "broken\n");
  // The exception leaves a coroutine run by the host, so it shows up among the world's errors and
  // not as a throw here.
  host.Run(runner.Run());
  EXPECT_EQ(world.TakeErrors(), "Runner can be runned only one time\n");
}

TEST_F(TimerTest, LocksAndPrioritiesJoinTheirHolders) {
  MultipleLock lock;
  std::string log;
  const auto locked = lock.OnLocked.Connect([&] { log += "locked "; });
  const auto unlocked = lock.OnUnlocked.Connect([&] { log += "unlocked "; });
  lock.Lock("a", true);
  lock.Lock("b", true);
  lock.Lock("b", true);
  lock.Unlock("a", true);
  // One Unlock is enough for b, although Lock was called twice with it.
  lock.Unlock("b", true);
  EXPECT_EQ(log, "locked unlocked ");
  EXPECT_EQ(world.TakeErrors(), "[MultipleLock] key not added: b\n");

  auto& priorities = ThreadPriorityWrapper::Instance();
  priorities.SetPriorty("x", ThreadPriority::High);
  priorities.SetPriorty("y", ThreadPriority::Low);
  EXPECT_EQ(priorities.BackgroundLoadingPriority(), ThreadPriority::High);
  priorities.RemovePriority("x", true);
  // The remaining Low request counts, though it lies below the default of Normal.
  EXPECT_EQ(priorities.BackgroundLoadingPriority(), ThreadPriority::Low);
  priorities.RemovePriority("y", true);
  EXPECT_EQ(priorities.BackgroundLoadingPriority(), ThreadPriority::Normal);
}

}  // namespace
}  // namespace framework

/*
 * Runs a timer in a test world whose time is moved by hand, and checks its label, its hiding and
 * how often it reports the end. The timer's object lies in a window, so that either of them can be
 * hidden.
 */
#include "BaseTimer.h"
#include "engine/TestWorld.h"
#include "engine/picture/TextMesh.h"

namespace ui {
namespace {

struct BaseTimerTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& window = world.scenes.Active().AddChild("Window");
  engine::SceneObject& object = window.AddChild("Time");
  engine::TextMesh& label = object.Add<engine::TextMesh>();
  BaseTimer& timer = object.Add<BaseTimer>();
  int ends = 0;

  auto End() {
    return [this] { ++ends; };
  }
};

TEST_F(BaseTimerTest, ShowsTheTimeLeftAndHidesAtItsEnd) {
  object.SetActive(false);
  timer.StartTimer(90'000, End());
  EXPECT_TRUE(object.IsActive());
  // 90,000 seconds are 25 hours.
  EXPECT_EQ(label.Text(), "1d 1h");
  world.Skip(90'000 - 61);
  // The skip leaves 61 seconds and this step 60.5, of which the label shows the whole 60.
  world.Step(0.5);
  EXPECT_EQ(label.Text(), "01:00");
  EXPECT_EQ(timer.GetTime(), 60);
  world.Pass(61);
  EXPECT_EQ(label.Text(), "00:00");
  EXPECT_FALSE(object.IsActive());
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(timer.GetTime(), 0);
}

TEST_F(BaseTimerTest, NoTimeIsTheEndAtOnce) {
  int expected = 0;
  // No countdown, one of zero and one already past each report once.
  for (const std::optional<app::Countdown> time : {std::optional<app::Countdown>(), {0}, {-5}}) {
    timer.StartTimer(time, End());
    EXPECT_EQ(ends, ++expected);
    EXPECT_FALSE(object.IsActive());
  }
}

TEST_F(BaseTimerTest, AStoppedTimerReportsOnlyWhenAsked) {
  for (const bool report : {false, true}) {
    timer.StartTimer(5, End());
    timer.StopTimer(report);
    // Nothing runs any more, so this reports nothing, although it is asked to.
    timer.StopTimer(true);
    EXPECT_EQ(ends, report);
  }
  timer.StartTimer(1, [] { FAIL() << "Another countdown has taken its place"; });
  timer.StartTimer(2, End());
  world.Pass(3);
  // One end comes from the loop above and one from the countdown of 2.
  EXPECT_EQ(ends, 2);
}

TEST_F(BaseTimerTest, AHiddenTimerReportsOnceItIsSeenAgain) {
  timer.StartTimer(2, End());
  // The timer's own object stays active, so it is seen again together with its window.
  window.SetActive(false);
  world.Pass(5);
  EXPECT_EQ(ends, 0);
  window.SetActive(true);
  // The time ran out while the timer was hidden; its next update reports that.
  world.Step(0.1);
  EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace ui

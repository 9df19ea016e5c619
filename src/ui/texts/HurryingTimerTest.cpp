/*
 * Starts one clock again with different times, hidden before each start, and checks the state its
 * animator is in half a second later.
 */
#include "HurryingTimer.h"
#include "engine/TestWorld.h"
#include "engine/picture/TextMesh.h"

namespace ui {
namespace {

// A window may close and open again while its clock hurries.
TEST(HurryingTimerTest, ItHurriesEachTimeItIsSeen) {
  engine::TestWorld world;
  engine::AnimatorStates states;
  // "regular" is the first state, as a clock that begins with much time left sets no trigger.
  for (const char* const trigger : {"regular", "expires"}) states.states.emplace_back().on = trigger;
  engine::SceneObject& object = world.scenes.Active().AddChild("Clock");
  object.Add<engine::TextMesh>();
  HurryingTimer& timer = object.Add<HurryingTimer>();
  timer.animator = &object.Add<engine::Animator>([&](auto& animator) { animator.states = &states; });
  // 45 and 44 both hurry: if hiding didn't reset the clock, the second would see no change and set
  // no trigger.
  for (const auto& [seconds, expected] :
       {std::pair(3000, "regular"), {45, "expires"}, {44, "expires"}, {3000, "regular"}}) {
    object.SetActive(false);
    timer.StartTimer(seconds);
    world.Pass(0.5);
    EXPECT_EQ(timer.animator->CurrentState(), expected) << "with " << seconds << " s left";
  }
}

}  // namespace
}  // namespace ui

/*
 * Checks that several reel animations land properly. ExpectToLand installs an animation, makes ten
 * spins with it and compares the icons shown, the resting position and the largest gap seen on the
 * way. The tests supply the animation type, its settings and, where needed, a wider gap or another
 * row direction.
 */
#include <gtest/gtest.h>

#include "SlotReelSpinAnimationClassicFromHtml5.h"
#include "SlotReelSpinAnimationClassicGoodInterpolate.h"
#include "SlotReelSpinAnimationMiniSlot.h"
#include "SlotReelSpinAnimationStack.h"
#include "SlotReelSpinRotateAnimation.h"
#include "TestReels.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

// The reels of the first slot, with other ways to spin.
struct SpinAnimationsTest : testing::Test {
  engine::TestWorld world;
  ReelsMachine& machine = ReelsMachine::Make(world);
  SlotMachineReels& reels = *machine.reels;
  const std::vector<int> ids{1, 2, 3, 4, 5, 6, 7, 8, 9, 100, 200};
  // The distance from one row to the next. Dividing a height by it gives a row number, which may
  // be a fraction while the reel moves.
  float rowStep = -2;

  SpinAnimationsTest() {
    machine.SetupStrips(ids, 40);
    world.Step(0.01);
    reels.SetupState(machine.ChooseMap(ids));
  }

  // How much of the window's height no icon covers.
  float Gap() const {
    const auto& visual = reels.visualReels[0]->GetVisual();
    const auto rowOf = [&](int row) {
      return visual.GetItem(0, row)->GameObject().transform.Position().y / rowStep;
    };
    // These start values make a reel without icons report a gap of 101 rows, so it can't pass as
    // covered.
    float first = 99, last = -99;
    for (int row = -20; row < 20; ++row)
      if (visual.HasItem(0, row)) first = std::min(first, rowOf(row)), last = std::max(last, rowOf(row));
    // The window is rows 0 to 2. With icons from row 0.5 to 2.5 the top lacks half a row, so the
    // gap is 0.5; icons that reach past both ends give 0.
    return std::max({first, 2 - last, 0.f});
  }

  template <class Animation>
  void ExpectToLand(const std::function<void(Animation&)>& setUp, float gap = 0) {
    reels.spinAnimation = &reels.Owner().Add<Animation>(setUp);
    for (int spin = 0; spin < 10; ++spin) {
      const auto map = machine.ChooseMap(ids);
      machine.Turn(machine.MakeResult(map));
      // Each spin gets its own frame time, so landing must not depend on one step size. The limit
      // of 8 seconds of game time turns a spin that never ends into a failed assertion instead of
      // an endless loop.
      const double step = world.random.Range(0.005f, 0.03f), end = world.Now().game + 8;
      float worst = 0;
      for (double stop = world.Now().game + 1.2; reels.InProgress() && world.Now().game < end;) {
        world.Step(step);
        // After 1.2 seconds Stop is called on every step until the reels rest, so repeated calls
        // must do no harm.
        if (world.Now().game > stop) reels.Stop();
        worst = std::max(worst, Gap());
      }
      ASSERT_FALSE(reels.InProgress());
      ASSERT_EQ(machine.Shown(), map.visibleState);
      // The comparison is exact: even a small leftover of the movement fails.
      ASSERT_EQ(machine.GetItem({0, 2})->GameObject().transform.Position().y, 2 * rowStep);
      ASSERT_LE(worst, gap + 0.01);
    }
  }
};

TEST_F(SpinAnimationsTest, Classic) {
  ExpectToLand<SlotReelSpinAnimationClassic>([](auto& made) { made.direction = {0, -30}; });
}

TEST_F(SpinAnimationsTest, ClassicGoodInterpolate) {
  ExpectToLand<SlotReelSpinAnimationClassicGoodInterpolate>([](auto& made) {
    made.direction = {0, -30};
    made.startInterpolationDurationOverride = 0.3f;
  });
}

TEST_F(SpinAnimationsTest, Rotate) {
  ExpectToLand<SlotReelSpinRotateAnimation>([](auto& made) {
    made.animationParameters = {{0, -30}, engine::Curve::Linear(), engine::Curve::Linear(0, 1, 0.5, 0)};
  });
}

TEST_F(SpinAnimationsTest, MiniSlot) {
  ExpectToLand<SlotReelSpinAnimationMiniSlot>([](auto& made) { made.direction = {0, -40}; });
}

TEST_F(SpinAnimationsTest, Stack) {
  // The gap of 3 lets the whole window be empty for a while.
  ExpectToLand<SlotReelSpinAnimationStack>([](auto& made) { made.end = engine::Curve::Linear(0, 0, 0.3, 1); },
                                           3);
}

TEST_F(SpinAnimationsTest, ClassicFromHtml5) {
  // The row step and the layout's item size must change together and before the spins, since Gap
  // and the position check both measure with rowStep.
  rowStep = 2;
  reels.Owner().Find<SlotReelLayout>()->itemSize = {0, rowStep};
  ExpectToLand<SlotReelSpinAnimationClassicFromHtml5>([](auto& made) {
    made.animationParameters = {.waitBeforeStart = 0.1,
                                .terminalVelocity = 30,
                                .acceleration = 60,
                                .plannedOvershoot = 0.5,
                                .overshootRecoverDuration = 0.3};
  });
}

}  // namespace
}  // namespace slot_machine

/*
 * Spins the reels of a test machine with one animation after another and checks that they land on
 * the result without baring the window on the way. ExpectToLand does this for the animations that
 * replace the machine's own: it adds the component, plays ten spins with random frame times, and
 * measures Gap after each frame. FillGaps and SeparateReel follow their own course, as they test
 * falling icons and a reel that stands outside the machine.
 */
#include <gtest/gtest.h>

#include "SeparateReelSpinAnimation.h"
#include "SlotReelSpinAnimationMiniSlot.h"
#include "engine/TestWorld.h"
#include "slot_machine/reels/TestReels.h"
#include "slot_machine/spare/SlotReelSpinAnimationClassicFromHtml5.h"
#include "slot_machine/spare/SlotReelSpinAnimationClassicGoodInterpolate.h"
#include "slot_machine/spare/SlotReelSpinAnimationStack.h"
#include "slot_machine/spare/SlotReelSpinAnimationStackEx.h"
#include "slot_machine/spare/SlotReelSpinRotateAnimation.h"

namespace slot_machine {
namespace {

// The reels of the first slot, with other ways to spin.
struct SpinAnimationsTest : testing::Test {
  engine::TestWorld world;
  ReelsMachine& machine = ReelsMachine::Make(world);
  SlotMachineReels& reels = *machine.reels;
  const std::vector<int> ids{1, 2, 3, 4, 5, 6, 7, 8, 9, 100, 200};
  // The height from one row to the next; negative, as the rows go down. Gap and the landing checks
  // divide or multiply by it, so it has to agree with the layout.
  float rowStep = -2;

  SpinAnimationsTest() {
    // The strips must be there before a state is set up on them.
    machine.SetupStrips(ids, 40);
    world.Step(0.01);
    reels.SetupState(machine.ChooseMap(ids));
  }

  // How much of the window's height no icon covers.
  float Gap() const {
    const auto& visual = reels.visualReels[0]->GetVisual();
    const auto rowOf = [&](int row) {
      // Dividing by rowStep turns a height into a row number, whichever way the rows go: -4 with a
      // step of -2 is row 2.
      return visual.GetItem(0, row)->GameObject().transform.Position().y / rowStep;
    };
    // Start values out of reach, so that a reel without icons gives a huge gap and fails.
    float first = 99, last = -99;
    for (int row = -20; row < 20; ++row)
      if (visual.HasItem(0, row)) first = std::min(first, rowOf(row)), last = std::max(last, rowOf(row));
    // The window shows rows 0 to 2. Icons from 0.5 to 3.5 leave half a row bare at the top; icons
    // from -1 to 1.5 leave half a row at the bottom.
    return std::max({first, 2 - last, 0.f});
  }

  template <class Animation>
  void ExpectToLand(const std::function<void(Animation&)>& setUp, float gap = 0) {
    reels.spinAnimation = &reels.Owner().Add<Animation>(setUp);
    for (int spin = 0; spin < 10; ++spin) {
      const auto map = machine.ChooseMap(ids);
      machine.Turn(machine.MakeResult(map));
      // Another frame time for each spin, so that landing can't depend on one that divides the way
      // evenly. The end, 8 s of game time on, turns a reel that never lands into a failure rather
      // than an endless loop.
      const double step = world.random.Range(0.005f, 0.03f), end = world.Now().game + 8;
      float worst = 0;
      for (double stop = world.Now().game + 1.2; reels.InProgress() && world.Now().game < end;) {
        world.Step(step);
        // Asked again in each frame until the reels are at rest, so a repeated Stop must do no
        // harm.
        if (world.Now().game > stop) reels.Stop();
        worst = std::max(worst, Gap());
      }
      ASSERT_FALSE(reels.InProgress());
      ASSERT_EQ(machine.Shown(), map.visibleState);
      // The shown ids could be right with the icons out of place, so the lowest row must also
      // stand at its exact height, -4 with the usual step.
      ASSERT_EQ(machine.GetItem({0, 2})->GameObject().transform.Position().y, 2 * rowStep);
      ASSERT_LE(worst, gap + 0.01);
    }
  }
};

TEST_F(SpinAnimationsTest, Classic) {
  // With rows 2 units apart, 30 units a second are 15 rows a second where the curve gives 1. The
  // sign is that of rowStep.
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
  // This animation may bare the whole window, three rows, on the way; only the landing is strict.
  ExpectToLand<SlotReelSpinAnimationStack>([](auto& made) { made.end = engine::Curve::Linear(0, 0, 0.3, 1); },
                                           3);
}

TEST_F(SpinAnimationsTest, StackEx) {
  ExpectToLand<SlotReelSpinAnimationStackEx>([](auto&) {}, 3);
}

// The lowest icon of each reel goes; those above it take its place.
TEST_F(SpinAnimationsTest, FillGaps) {
  const auto before = machine.Shown();
  auto after = machine.ChooseMap(ids);
  // Rows 0 and 1 move down by one and row 0 gets a new icon: 4, 7, 9 becomes x, 4, 7.
  for (size_t reel = 0; reel < 5; ++reel) {
    after.visibleState[reel][1] = before[reel][0];
    after.visibleState[reel][2] = before[reel][1];
  }
  const DisposeAnimationParameters fall{.component = &reels, .duration = 0.5, .delayBetweenItems = 0.2f};
  const auto parameters = machine.MakeResult(after, true);
  for (int reel = 0; reel < 5; ++reel)
    parameters->SetReelAnimation(
        reel, std::make_shared<DisposeItemsAndFillGapsAnimationBuilder>(fall, std::vector{2}));
  reels.reSpinDuration = 0.1f;
  machine.Turn(parameters);
  while (machine.Shown()[0] != after.visibleState[0]) world.Step(0.01);
  const auto heights = [&] {
    std::vector<float> rows;
    for (int row = 0; row < 3; ++row)
      rows.push_back(machine.GetItem({0, row})->GameObject().transform.Position().y / rowStep);
    return rows;
  };
  // The new result already counts as shown while its icons still hang one row above their places.
  EXPECT_EQ(heights(), (std::vector<float>{-1, 0, 1}));
  // After 0.55 s the lowest icon has finished its fall of 0.5 s, while the top one, held back by
  // the delay between icons, is still above its row.
  for (int i = 0; i < 55; ++i) world.Step(0.01);
  EXPECT_EQ(heights()[2], 2);
  EXPECT_LT(heights()[0], 0);
  while (reels.InProgress()) world.Step(0.01);
  EXPECT_EQ(heights(), (std::vector<float>{0, 1, 2}));
  EXPECT_EQ(machine.Shown(), after.visibleState);
}

// A reel of a theme's own: one row, a strip that never changes.
class ExtraReel : public AbstractReelWindow {
 public:
  int ReelNumber() const override { return 0; }
  Reel& GetReel() override { return _strip; }
  // Factory and layout are looked up in the scene, so this reel needs the machine that the fixture
  // has built.
  IReelItemFactory& Factory() const override { return *Owner().Scene()->Find<SlotReelItemFactory>(); }
  const IReelLayout& Layout() const override { return *Owner().Scene()->Find<SlotReelLayout>(); }
  int IndexOnReel() const override { return _index; }
  int WindowSize() const override { return 1; }
  void SetupItems(int index) override { _index = index; }
  // The icons passed in are ignored, as the strip is fixed; only the place on it counts.
  void SetupItems(const std::vector<int>&, int index) override { _index = index; }
  void SetVisual(engine::Ref<IReelWindowVisual> visual) override { _visual = visual; }
  engine::Ref<IReelWindowVisual> Visual() const override { return _visual; }
  engine::Ref<app::IReelItem> CreateItem(int itemId) override { return Factory().CreateItem(itemId); }
  void DisposeItem(const engine::Ref<app::IReelItem>& item) override { Factory().DisposeItem(item); }
  DESCRIBE(ExtraReel, (AbstractReelWindow))

 private:
  Reel _strip{std::make_shared<std::vector<int>>(std::vector{1, 2, 3, 4, 5})};
  int _index = 0;
  engine::Ref<IReelWindowVisual> _visual;
};

TEST_F(SpinAnimationsTest, SeparateReel) {
  engine::SceneObject& object = world.scenes.Active().AddChild("extra");
  auto& window = object.Add<ExtraReel>();
  auto& reel = object.Add<VisualReel>([&](auto& made) { made.reelWindows = {&window}; });
  auto& spin = object.Add<SeparateReelSpinAnimation>();
  spin.reel = &window;
  spin.animationParameters = {{0, -30}, engine::Curve::Linear(), engine::Curve::Linear(0, 1, 0.5, 0)};
  const auto action = spin.CreateAnimation();
  action->Play();
  world.Pass(1);
  // The place to land on has to be set before Stop. Index 3 of the strip 1 to 5 is icon 4, which
  // is checked below.
  window.SetupItems(3);
  action->Stop();
  // The curve lands in 0.5 s, so the action still runs 0.4 s after the stop and is over at 0.7 s.
  world.Pass(0.4);
  EXPECT_TRUE(action->InProgress());
  world.Pass(0.3);
  EXPECT_FALSE(action->InProgress());
  EXPECT_EQ(reel.GetVisual().GetItem(0, 0)->ItemId(), 4);
  EXPECT_EQ(reel.GetVisual().position, engine::Vector3());
}

TEST_F(SpinAnimationsTest, ClassicFromHtml5) {
  // The rows go the other way here. The layout and the fixture's step change together, before the
  // first spin, or the heights would be measured against the wrong rows.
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

/*
 * Checks how a band of icons is built, turned, trimmed and exchanged, on two reels that a single
 * visual draws. The fixture makes a world and a machine for each test and lays strips with Show;
 * the tests then drive the visual directly or through the extension functions. Results are read
 * back by row: rows 0 to 2 are the window, negative rows lie above it, and each row further down
 * rests one unit lower.
 */
#include <gtest/gtest.h>

#include "IconsPositionsCache.h"
#include "ReelWindowExtension.h"
#include "TestReels.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace slot_machine {
namespace {

using Ids = std::vector<int>;
using framework::ArgumentError;
using framework::InvalidOperationError;

// Two reels that turn as one. The icon 20 is three rows high and 30 two reels wide.
constexpr auto twoReels = R"({
  "SlotMachineReels": {"visualReels": ["A"], "reels": ["A", "B"]},
  "children": [
    {"name": "A", "VisualReel": {"reelWindows": ["A", "B"]},
     "SlotReelWindow": {"reelNumber": 0, "windowSize": 3, "factory": "Icons", "layout": "Icons"}},
    {"name": "B", "position": [2, 0],
     "SlotReelWindow": {"reelNumber": 1, "windowSize": 3, "factory": "Icons", "layout": "Icons"}},
    {"name": "Icons", "SlotReelLayout": {}, "SlotReelItemFactory": {"icons": ["1", "2", "3", "20", "30"]},
     "children": [{"active": false, "children": [
       {"name": "1", "SimpleSlotIcon": 1, "SlotItemEngineAnimation": {}},
       {"name": "2", "SimpleSlotIcon": 2}, {"name": "3", "SimpleSlotIcon": 3},
       {"name": "20", "SimpleSlotIcon": {"itemId": 20, "itemHeight": 3}},
       {"name": "30", "SimpleSlotIcon": {"itemId": 30, "itemWidth": 2}}]}]}]})";

struct ReelWindowVisualTest : testing::Test {
  engine::TestWorld world;
  engine::Ref<ReelsMachine> machine;
  engine::Ref<ReelWindowVisual> visual;

  ReelWindowVisualTest() {
    world.assets.Mount("", std::make_unique<engine::TestContent>(
                               engine::TestContent::Files{{"templates/two.json", twoReels}}));
    machine = &ReelsMachine::Make(world, "two");
    visual = &machine->reels->visualReels[0]->GetVisual();
    Show({1, 2, 3, 1, 2, 3, 1, 2, 3}, 0);
  }

  // The strips come first, then the index, and Reset draws from both. The default second strip
  // repeats its one icon on each row, so tests of the first reel needn't care about it.
  void Show(const Ids& first, int index, const Ids& second = {1}) {
    machine->reels->GetReel(0).SetReelData(std::make_shared<Reel>(std::make_shared<Ids>(first)));
    machine->reels->GetReel(1).SetReelData(std::make_shared<Reel>(std::make_shared<Ids>(second)));
    visual->SetupItems(index);
    visual->Reset();
  }
  // The icons of the first reel from a row on, as often as they cover one.
  Ids Rows(int from, int to) const {
    // A row without an icon gives 0, and a tall icon counts on each row it covers: 20 with its top
    // on row 2 gives 20 for rows 2, 3 and 4.
    Ids rows;
    for (int row = from; row < to; ++row)
      rows.push_back(visual->HasItem(0, row) ? visual->GetItem(0, row)->ItemId() : 0);
    return rows;
  }
  float DrawnAt(const engine::Ref<app::IReelItem>& item) const {
    return item->GameObject().transform.Position().y;
  }
};

TEST_F(ReelWindowVisualTest, NeverCutTallIcons) {
  const Ids strip{1, 2, 20, 20, 20, 3, 1, 1};
  Show(strip, 0);
  // The window ends at row 2, where 20 begins, yet the band goes on to row 4 to hold the whole
  // icon.
  EXPECT_EQ(Rows(-1, 6), (Ids{0, 1, 2, 20, 20, 20, 0}));
  Show(strip, 3);
  // Index 3 is the middle of 20, so its top lies at index 2, on row -1 and at height 1.
  EXPECT_EQ(Rows(-2, 4), (Ids{0, 20, 20, 20, 3, 0}));
  EXPECT_EQ(DrawnAt(visual->GetItem(0, 0)), 1);
  EXPECT_EQ(visual->GetOffsetTo(0, 3), engine::Vector3(0, 0)) << "its second row";
  EXPECT_EQ(visual->GetReelIndex(0, 1), 2);
  EXPECT_THROW(Show({20, 20, 20}, 0), ArgumentError);
}

TEST_F(ReelWindowVisualTest, RotateWhileTheyMove) {
  using enum ReelWindowVisualLoopTotation;
  for (const auto& [rotation, way, from, to] :
       {std::tuple{RotateUpToDown, -0.6f, 5, -3}, std::tuple{RotateDownToUp, 0.6f, -3, 5},
        std::tuple{RotateUpToDown, -3.6f, 2, -3}}) {
    // Each case leaves 0.4 of a row in the position, which would shift the next one.
    visual->position = {};
    visual->Create(-3, 9, 0);
    visual->loopRotation = rotation;
    const auto leaving = visual->GetItem(0, from), staying = visual->GetItem(0, 1);
    // A tenth of a second at ten times the way. With -0.6 the band turns by one row: the icon of
    // row 5 goes to -3, the position becomes -0.6 + 1 = 0.4, and the icon of row 1, now on row 2,
    // is drawn at -2 + 0.4 = -1.6. With -3.6 it turns by four rows, so row 2 ends up on top.
    visual->velocity = {0, way * 10};
    visual->Update(0.1);
    EXPECT_EQ(visual->GetItem(0, to), leaving);
    EXPECT_NEAR(DrawnAt(staying), -1 + way, 1e-5);
    EXPECT_NEAR(std::abs(visual->position.y), 0.4, 1e-5);
  }
}

TEST_F(ReelWindowVisualTest, LeaveNoGapWhenTallOnesRotate) {
  Show({1, 2, 3, 1, 2, 20, 20, 20}, 0);
  visual->Create(-3, 9, 0);
  visual->loopRotation = ReelWindowVisualLoopTotation::RotateUpToDown;
  visual->velocity = {0, -15};
  // A frame moves the band by 15 * 0.027 = 0.405 rows, so 200 frames take it about ten times round
  // the strip of eight.
  for (int frame = 0; frame < 200; ++frame) {
    visual->Update(0.027);
    int top = -10;
    while (!visual->HasItem(0, top)) ++top;
    // The topmost icon has to begin at or above height 0, where row 0 rests, or the window would
    // show a gap.
    ASSERT_GE(DrawnAt(visual->GetItem(0, top)), 0);
  }
}

TEST_F(ReelWindowVisualTest, TakeTheResultFromAbove) {
  visual->Create(-3, 9, 0);
  visual->RemoveOffScreenItems();
  EXPECT_EQ(Rows(-2, 4), (Ids{0, 3, 1, 2, 3, 0}));
  visual->AppendIconsAbove(5, -3);
  EXPECT_EQ(Rows(-7, 0), (Ids{0, 1, 2, 3, 1, 2, 3}));
  visual->AppendIconsBelow(2, 0);
  EXPECT_EQ(Rows(3, 6), (Ids{1, 2, 0}));

  // Half of the lowest icon is still in sight.
  visual->Create(-3, 9, 0);
  visual->position = {0, 0.5f};
  visual->RemoveOffScreenItems();
  EXPECT_TRUE(visual->HasItem(0, 3));
}

TEST_F(ReelWindowVisualTest, ShareWideIcons) {
  Show({1, 30, 1}, 0, {30, 30, 2});
  // The 30 of the first reel reaches over row 1 of the second, which shows that same object
  // instead of its own 30. On row 0 each reel has its own icon.
  EXPECT_EQ(visual->GetItem(0, 1), visual->GetItem(1, 1));
  EXPECT_NE(visual->GetItem(0, 0), visual->GetItem(1, 0));
  visual->ReplaceItem(1, 1, visual->CreateItem(0, 30));
  EXPECT_EQ(visual->GetItem(0, 1), visual->GetItem(1, 1));
  visual->Reset();
}

TEST_F(ReelWindowVisualTest, SubstituteOutOfSight) {
  visual->Create(-3, 9, 0);
  visual->loopRotation = ReelWindowVisualLoopTotation::RotateUpToDown;
  visual->SetTypeSubstitution([](int) { return 2; });
  // One row down: the icons of rows 0 to 2 were in sight, so they keep 1, 2 and 3 on rows 1 to 3.
  // The others become 2, such as the 3 that comes into row 0 from row -1.
  visual->SetOffset({0, -1});
  EXPECT_EQ(Rows(-3, 6), (Ids{2, 2, 2, 2, 1, 2, 3, 2, 2}));
}

TEST_F(ReelWindowVisualTest, ReplaceIconsOnTheStripToo) {
  const Ids strip{1, 20, 20, 20, 2};
  Show(strip, 0);
  EXPECT_THROW(ReelWindowExtension::Replace(*visual, 0, 1, 3), ArgumentError);
  EXPECT_THROW(ReelWindowExtension::ReplaceBigIconWithSmall(*visual, 0, 1, 30), ArgumentError);
  // Each row of 20 inside the window gets a 3 of its own, and row 3, below the window, stays
  // empty.
  ReelWindowExtension::ReplaceBigIconWithSmall(*visual, 0, 1, 3);
  EXPECT_EQ(Rows(0, 4), (Ids{1, 3, 3, 0}));
  SlotMachineExtension::ReplaceItem(*machine, {0, 2}, 1);
  EXPECT_EQ(Rows(0, 3), (Ids{1, 3, 1}));
  visual->Reset();
  EXPECT_EQ(Rows(0, 3), (Ids{1, 3, 1}));
  // Six icons from index -1, which is the last one of the ring. Index 3 was outside the window and
  // still holds 20.
  EXPECT_EQ(machine->reels->GetReel(0).GetReel().GetItems(-1, 6), (Ids{2, 1, 3, 1, 20, 2}));
}

TEST_F(ReelWindowVisualTest, FindCells) {
  using app::ItemLocation;
  using namespace SlotMachineExtension;
  Show({20, 20, 20, 1}, 0, {1, 2, 3});
  EXPECT_EQ(GetItemsLocation(*machine, 20), (std::vector<ItemLocation>{{0, 0}, {0, 1}, {0, 2}}));
  EXPECT_EQ(GetItems(*machine, 20).size(), 3);
  EXPECT_EQ(GetItemLocation(*machine, GetItem(*machine, {1, 2})), ItemLocation(1, 2));
  EXPECT_EQ(CalculateItemWidth(*machine), 2);
  // A reel that doesn't exist and a row without an icon fail with different errors, while the
  // cache below answers both with a zero vector.
  EXPECT_THROW(GetItem(*machine, {2, 0}), framework::OutOfRangeError);
  EXPECT_THROW(GetItem(*machine, {1, 3}), InvalidOperationError);
  const IconsPositionsCache cells(*machine);
  EXPECT_EQ(cells.GetPosition({1, 2}), engine::Vector3(2, -2));
  EXPECT_EQ(cells.GetPosition({1, 3}), engine::Vector3());
  EXPECT_EQ(cells.GetPosition({-1, 0}), engine::Vector3());

  auto clone = CloneItem(*machine, {1, 1});
  EXPECT_EQ(clone.Clone()->GameObject().transform.WorldPosition(), cells.GetPosition({1, 1}));
  EXPECT_EQ(GetItemLocation(*machine, clone.Clone()), ItemLocation(0, 0)) << "it isn't on the reel";
  clone.DeleteClone();
  EXPECT_THROW(clone.DeleteClone(), InvalidOperationError);
}

TEST_F(ReelWindowVisualTest, ShowNewIconsOnceBeforeTheyAreNeeded) {
  const auto shown = [&] { return world.Root().FindAll<BaseReelItem>().size(); };
  const size_t before = shown();
  for (const bool isHidden : {false, true}) {
    auto& reels = world.assets.Find<engine::SceneObject>("two")->Clone(world.scenes.Active());
    const auto factory = reels.Find<SlotReelItemFactory>();
    factory->preWarmIcons = 2;
    factory->preWarmTime = 1;
    reels.SetActive(!isHidden);
    EXPECT_EQ(factory->GetItemHeight(20), 3);
    // Two of each of the five icons, but none while the reels are hidden.
    EXPECT_EQ(shown(), before + (isHidden ? 0 : 5 * 2));
    world.Pass(0.5);
    reels.SetActive(false);
    EXPECT_EQ(shown(), before) << "nobody else would take them away";
  }
}

TEST_F(ReelWindowVisualTest, UseIconsAgain) {
  const auto icon = visual->GetItem(0, 0);
  // The override ends with this use of the icon: after Clear it has its own animation again.
  icon->SetOverrideItem(visual->GetItem(0, 1));
  EXPECT_FALSE(icon->GetAnimation()) << "the other one has none";
  visual->Clear();
  EXPECT_FALSE(icon->GameObject().IsActive());
  EXPECT_TRUE(icon->GetAnimation());
  visual->DisposeItem(0, icon);  // only warns
  EXPECT_EQ(visual->CreateItem(0, 2)->ItemId(), 2);
  EXPECT_THROW(visual->CreateItem(0, 7), framework::KeyNotFoundError);
}

// An animation that is cut short by the end of the slot's scene gives its icon back, too.
TEST_F(ReelWindowVisualTest, GoWithTheirScene) {
  const auto icon = visual->GetItem(0, 0);
  world.Root().FindNamed("[PooledObjects]")->Destroy();
  machine->reels->Owner().Scene()->Destroy();
  EXPECT_NO_THROW(visual->DisposeItem(0, icon));
}

}  // namespace
}  // namespace slot_machine

/*
 * Plays whole spins on a test machine and checks what the reel actions leave behind. A test adds
 * plugins or respin actions, writes the server's replies, steps the world's clock until the
 * machine is ready, and then compares the visible icons, their number and the reported errors with
 * what the replies ask for. Most of the tests use the ReelActionsTest fixture, whose reels turn
 * only briefly; the free spin test at the end brings its own machine, to see the count that the UI
 * is given.
 */
#include <gmock/gmock.h>

#include "ExtraSpinActionCloneTo.h"
#include "ExtraSpinActionFreeSpinDecrease.h"
#include "ExtraSpinActionFreezeIcons.h"
#include "ExtraSpinActionMoveReel.h"
#include "ExtraSpinActionsSendReSpinEvents.h"
#include "ReSpinActionCleanReel.h"
#include "ReSpinActionMakeSpin.h"
#include "ReSpinActionShiftReels.h"
#include "ReSpinDisposeWinningItemsAndFillGaps.h"
#include "engine/TestWorld.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/TestMachine.h"
#include "slot_machine/sound/TestSounds.h"
#include "slot_machine/spare/CollapseItemsAnimation.h"

namespace slot_machine {
namespace {

using testing::HasSubstr;
using Map = std::vector<std::vector<int>>;

// The machine of the first slot, which plays replies with extra data.
struct ReelActionsTest : testing::Test {
  engine::TestWorld world;
  TestMachine& machine = TestMachine::Make(world);
  engine::SceneObject& plugins = world.Root().AddChild("plugins");

  ReelActionsTest() {
    world.Pass(1);
    // Short turns and no delay between the stops keep the game time of each test small, so that
    // what remains is mostly the action under test.
    machine.CurrentReels()->spinDuration = machine.CurrentReels()->reSpinDuration = 0.2f;
    machine.CurrentReels()->reelsStopDelay = 0;
  }

  template <class T>
  T& AddPlugin() {
    auto& plugin = plugins.Add<T>();
    // The machine keeps a pointer to the component, which lives on the plugins object. Switching
    // that object off therefore reaches every plugin of the test, as ACopyCutShortIsThereAtOnce
    // does.
    machine.spinStageActions.push_back(&plugin);
    return plugin;
  }
  template <class T>
  T& AddRespin() {
    auto& respin = plugins.Add<T>();
    // Actions are listed in the order they are added; ARespinMayTurnAClearedReelAlone adds the
    // clearing before the spin.
    machine.reSpinActions.push_back(&respin);
    return respin;
  }

  // As the server writes it. The reels show 1, 2, 3 unless there is a map.
  static std::shared_ptr<app::SlotSpinResult> ReadSpin(const std::string& extra,
                                                       const Map& map = Map(5, {1, 2, 3})) {
    auto spin = std::make_shared<app::SlotSpinResult>();
    // Each reel stands at place 10 of its strip, from which ReelsSlideWithoutGaps counts the
    // places that slide in.
    spin->offsets.assign(map.size(), 10);
    spin->visibleState = map;
    spin->extra = framework::JsonObject(extra);
    return spin;
  }
  // The first spin answers the player's, and the others follow as its respins: three spins make a
  // chain with two respins.
  void Write(std::vector<std::shared_ptr<const app::SlotSpinResult>> spins) {
    machine.Write().spins = std::move(spins);
  }
  void Play() {
    machine.GetUI().TryStartSpin(false);
    // Gives the spin time to begin, as a machine that is still ready would end the loop below at
    // once. The loop gives up after 100 seconds of game time, so a chain that hangs fails the
    // expectation instead of the test running forever.
    world.Pass(0.1);
    for (const double end = world.Now().game + 100; !machine.IsReady() && world.Now().game < end;)
      world.Step(0.05);
    EXPECT_TRUE(machine.IsReady());
  }

  // Reads the icons by reel and then by row. It also expects each to be active and at full size,
  // so an icon that an animation left hidden or shrunk fails the test even if its id is right.
  Map Shown() const {
    Map shown(5);
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row) {
        const auto icon = machine.GetItem({reel, row});
        EXPECT_TRUE(icon->GameObject().IsActiveInHierarchy()) << reel << ", " << row;
        EXPECT_FLOAT_EQ(icon->GameObject().transform.Scale().x, 1);
        shown[size_t(reel)].push_back(icon->ItemId());
      }
    return shown;
  }
  // At rest 5 reels of 3 rows make 15. A higher number means that copies or flying icons are still
  // there.
  int CountIcons() const { return int(machine.CurrentReels()->Owner().FindAll<BaseReelItem>().size()); }
};

// The icon 2 of cell (0,1) lands in (3,2), and the icon 1 of (4,0) in (0,1). The entry with reel 9
// is reported and leaves (3,1) as it was, without holding up the entry after it.
TEST_F(ReelActionsTest, CopiesFlyToOtherCells) {
  AddPlugin<ExtraSpinActionCloneTo>().waitBeforeMove = 0.5f;
  Write({ReadSpin(R"({"transformation.cloneTo": [{"source": [0, 1], "target": [3, 2]},
                                                 {"source": [9, 1], "target": [3, 1]},
                                                 {"source": [4, 0], "target": [0, 1]}]})")});
  Play();
  EXPECT_EQ(Shown(), Map({{1, 1, 3}, {1, 2, 3}, {1, 2, 3}, {1, 2, 2}, {1, 2, 3}}));
  EXPECT_EQ(CountIcons(), 15);
  EXPECT_THAT(world.TakeErrors(), HasSubstr("no such reel"));

  // A source without a row is reported too, and this time no cell changes.
  Write({ReadSpin(R"({"transformation.cloneTo": [{"source": [0], "target": [3, 2]}]})")});
  Play();
  EXPECT_THAT(world.TakeErrors(), HasSubstr("source"));
  EXPECT_EQ(Shown(), Map(5, {1, 2, 3}));
}

TEST_F(ReelActionsTest, ACopyCutShortIsThereAtOnce) {
  auto& plugin = AddPlugin<ExtraSpinActionCloneTo>();
  Write({ReadSpin(R"({"transformation.cloneTo": [{"source": [0, 1], "target": [3, 2]}]})")});
  machine.GetUI().TryStartSpin(false);
  while (machine.GetItem({0, 1})->GameObject().IsActive()) world.Step(0.05);  // the copy is in its place
  // Part of the flight passes, so that the switch-off comes in its middle. The target must show
  // the copied 2 with no further step of the world, and the machine must still become ready
  // afterwards.
  world.Pass(0.5);
  plugin.Owner().SetActive(false);
  EXPECT_EQ(Shown()[3], std::vector({1, 2, 2}));
  world.Pass(1);
  EXPECT_TRUE(machine.IsReady());
}

// An offset of 1 moves reel 1 down a row, so place 9 comes in above 1 and 2. An offset of -2 moves
// reel 4 up two rows: its 3 goes to the top, and places 13 and 14 follow, the first ones after the
// visible 10 to 12.
TEST_F(ReelActionsTest, ReelsSlideWithoutGaps) {
  AddPlugin<ExtraSpinActionMoveReel>();
  Write({ReadSpin(R"({"transformation.moveReel": [{"reel": 1, "offset": 1}, {"reel": 4, "offset": -2}]})")});
  machine.GetUI().TryStartSpin(false);
  while (CountIcons() != 15 + 1 + 2 || machine.CurrentReels()->InProgress()) world.Step(0.05);
  // The loop above waited for the 1 + 2 icons that slide in besides the 15. Now the slide has
  // ample time to end.
  world.Pass(10);
  const auto& strips = *machine.Configuration()->reels;
  const auto icon = [&](int reel, int place) { return strips.GetReel(reel)->GetItemIdByIndex(place); };
  EXPECT_EQ(Shown(),
            Map({{1, 2, 3}, {icon(1, 9), 1, 2}, {1, 2, 3}, {1, 2, 3}, {3, icon(4, 13), icon(4, 14)}}));
  EXPECT_TRUE(machine.IsReady());
}

// --- Respins

// Notes the moments of a chain.
class Diary : public ReSpinInfo {
 public:
  std::string notes;
  void OnRespin(const app::ISlotMachineSpinParameters&) override { notes += "respin "; }
  void OnEndRespin() override { notes += "end "; }
  void OnEndAllRespins() override { notes += "endAll "; }
  void OnBeforePlayLinesAnimation() override { notes += "lines "; }
  DESCRIBE(Diary, (ReSpinInfo))
};

// The first spin freezes (0,1) and the second adds (3,2), so two icons are held at most. The cell
// (7,7) lies outside the reels and is only reported. After the last spin nothing may be held, not
// even hidden, and the count is back at 15.
TEST_F(ReelActionsTest, StickyIconsStayThroughAChainOfRespins) {
  auto& diary = plugins.Add<Diary>();
  auto& freeze = plugins.Add<FreezeIcons>();
  freeze.slotMachine = &machine;
  AddPlugin<ExtraSpinActionFreezeIcons>();
  AddPlugin<ExtraSpinActionsSendReSpinEvents>().reSpinInfo = &diary;
  AddRespin<ReSpinFreezeIcons>().onRespin = &diary;
  Write({ReadSpin(R"({"transformation.freeze": [[0, 1], [7, 7]]})"),
         ReadSpin(R"({"transformation.freeze": [[3, 2]]})"), ReadSpin("{}")});
  machine.GetUI().TryStartSpin(false);
  world.Pass(0.1);
  int mostHeld = 0;
  while (!machine.IsReady()) {
    world.Step(0.05);
    int held = 0;
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row) held += bool(freeze.GetItem({reel, row}));
    mostHeld = std::max(held, mostHeld);
    // Two held icons mean that the chain has reached the second list. The icon of the first must
    // still be the 2 from (0,1), at a smaller z than the reel's own icon in that cell.
    if (held == 2) {
      EXPECT_EQ(freeze.GetItem({0, 1})->ItemId(), 2);
      EXPECT_LT(freeze.GetItem({0, 1})->GameObject().transform.WorldPosition().z,
                machine.GetItem({0, 1})->GameObject().transform.WorldPosition().z);
    }
  }
  EXPECT_EQ(mostHeld, 2);
  EXPECT_FALSE(freeze.GetItem({0, 1}, true));
  EXPECT_EQ(CountIcons(), 15);
  // Three spins give three times "lines", a "respin" and an "end" for each of the two respins, and
  // a single "endAll" after everything.
  EXPECT_EQ(diary.notes, "lines respin end lines respin end lines endAll ");
  EXPECT_THAT(world.TakeErrors(), HasSubstr("no such reel"));
}

TEST_F(ReelActionsTest, StickyIconsOfTheLastVisitAreThereAgain) {
  auto& freeze = plugins.Add<FreezeIcons>();
  freeze.slotMachine = &machine;
  auto& plugin = AddPlugin<ExtraSpinActionFreezeIcons>();
  // The same state is applied twice. The 16 icons below are the 15 of the reels and one held icon,
  // so the second visit must not add another.
  for (int visit = 0; visit < 2; ++visit)
    plugin.ApplyState({&machine, ReadSpin(R"({"transformation.freeze": [[2, 0]]})"), nullptr});
  EXPECT_TRUE(freeze.GetItem({2, 0}, true));
  EXPECT_FALSE(freeze.GetItem({2, 0})) << "it is hidden until the reels spin";
  freeze.Show(true);
  EXPECT_TRUE(freeze.GetItem({2, 0}));
  EXPECT_EQ(CountIcons(), 16);
}

// A chain as the server makes it: the icons of one line burst, the others fall, and new ones come.
struct Cascade {
  Map map = Map(5, {1, 2, 3});
  int made = 0;

  std::shared_ptr<app::SlotSpinResult> Next(bool isLast) {
    // The spin gets the map as it is before the burst. The changes below show only in the next
    // spin, and the last one returns before any, so that map ends as the picture to expect.
    const auto spin = ReelActionsTest::ReadSpin("{}", map);
    if (isLast) return spin;
    app::SlotWinningPayLine win;
    win.matchIcons = 3 + made % 3;
    for (int reel = 0; reel < 5; ++reel) win.line.push_back((made + reel) % 3);
    win.reward = 1;
    for (int reel = 0; reel < win.matchIcons; ++reel) {
      auto& icons = map[size_t(reel)];
      // Erasing moves the icons above down a row, and the new icon goes on top. In the first link
      // the line is {0,1,2,0,1}: reel 1 loses the 2 of {1,2,3}, gets a 2 on top and becomes
      // {2,1,3}, while reel 2 becomes {3,1,2}.
      icons.erase(icons.begin() + win.line[size_t(reel)]);
      icons.insert(icons.begin(), 1 + made++ % 9);
    }
    spin->reward = win.reward;
    // The same line wins twice, so each cell is named twice and must still burst only once.
    spin->winningLines = {win, win};
    return spin;
  }
};

TEST_F(ReelActionsTest, ACascadeOfTenLinksEndsOnTheServersMap) {
  auto& respin = AddRespin<ReSpinDisposeWinningItemsAndFillGaps>();
  Cascade cascade;
  std::vector<std::shared_ptr<const app::SlotSpinResult>> spins;
  for (int link = 0; link <= 10; ++link) spins.push_back(cascade.Next(link == 10));
  // The same eleven spins run without an animation of the burst and then with one; both must end
  // on the same map. Ten of them win 1 each, which makes the full reward of 10.
  for (const bool hasAnimation : {false, true}) {
    if (hasAnimation) respin.animationProvider = &plugins.Add<CollapseItemsAnimation>();
    Write(spins);
    Play();
    EXPECT_EQ(Shown(), cascade.map);
    EXPECT_EQ(CountIcons(), 15);
    EXPECT_EQ(machine.LastSpinParameters()->FullSpinReward(), 10);
  }
}

TEST_F(ReelActionsTest, IconsOfACascadeBurstAndFallTogether) {
  const auto sounds = NoteSounds();
  engine::AudioClip burst{"burst", std::vector<int16_t>(4410)};
  auto& respin = AddRespin<ReSpinDisposeWinningItemsAndFillGaps>();
  respin.cellsKey = "explosions";
  respin.burstSound = &burst;
  // Reel 0 loses its rows 0 and 2, the latter named twice. Its 2 falls to the bottom below the new
  // 7 and 8, while reel 3 loses only its middle icon and gets a 9.
  Write({ReadSpin(R"({"explosions": [[0, 0], [0, 2], [0, 2], [3, 1]]})"),
         ReadSpin("{}", {{7, 8, 2}, {1, 2, 3}, {1, 2, 3}, {9, 1, 3}, {1, 2, 3}})});
  machine.GetUI().TryStartSpin(false);
  // The height of the bottom row, taken before the fall, to compare the falling icon with.
  const auto icon = machine.GetItem({0, 2})->GameObject().transform.Position();
  bool fell = false;
  world.Pass(0.1);
  while (!machine.IsReady()) {
    world.Step(0.02);
    // Only the frames count in which reel 0 already has its new icons and the animation still
    // holds its band.
    if (machine.GetItem({0, 0})->ItemId() != 7 || machine.CurrentReels()->GetReel(0).Visual()->isMoveEnable)
      continue;
    // Being half a unit above its place in at least one frame shows that the icon falls and
    // doesn't just appear there.
    fell |= machine.GetItem({0, 2})->GameObject().transform.Position().y > icon.y + 0.5f;
    EXPECT_EQ(machine.GetItem({3, 0})->ItemId(), 9) << "no reel falls before the others";
  }
  EXPECT_TRUE(fell);
  EXPECT_EQ(*sounds, "burst ");
}

TEST_F(ReelActionsTest, AReelThatFailsDoesNotHoldUpTheCascade) {
  AddRespin<ReSpinDisposeWinningItemsAndFillGaps>().cellsKey = "explosions";
  const Map last(5, {4, 5, 6});
  // Reel 1 has no row 7, so its animation fails. It must not leave the others waiting for it, and
  // it too must show the last map.
  Write({ReadSpin(R"({"explosions": [[0, 0], [1, 7]]})"), ReadSpin("{}", last)});
  Play();
  EXPECT_EQ(Shown(), last);
  EXPECT_THAT(world.TakeErrors(), HasSubstr("No icon covers the row 7"));
}

TEST_F(ReelActionsTest, ACascadeNeedsSomethingToBurst) {
  auto& respin = AddRespin<ReSpinDisposeWinningItemsAndFillGaps>();
  const auto create = [&](const std::shared_ptr<app::SlotSpinResult>& spin) -> std::string {
    // The spin is shared, so changes made to it between the calls are seen by the next one. Create
    // is called directly on the next respin, which lets the test catch the error itself.
    Write({spin, ReadSpin("{}")});
    const auto parameters = machine.CreateSpinRequest();
    parameters->MakeRequest({}, nullptr, nullptr);
    try {
      respin.Create(&machine, parameters->NextReSpin());
      return "";
    } catch (const framework::InvalidOperationError& error) {
      return error.what();
    }
  };
  const auto spin = ReadSpin("{}");
  EXPECT_EQ(create(spin), "Where winning lines?");
  spin->winningLines = {{.leftToRight = false, .line = {0, 0, 0, 0, 0}, .matchIcons = 3}};
  EXPECT_EQ(create(spin), "RTL lines not supported yet.");
  // With a key the winning lines are no longer asked, so the error names the missing list instead.
  respin.cellsKey = "explosions";
  EXPECT_EQ(create(spin), "Where explosions?");
}

TEST_F(ReelActionsTest, ReelsShiftAndComeInAgain) {
  auto& shift = AddRespin<ReSpinActionShiftReels>();
  auto& spin = AddRespin<ReSpinActionFreezeAllReels>();
  spin.Owner();
  const Map map{{1, 1, 1}, {2, 2, 2}, {3, 3, 3}, {4, 4, 4}, {5, 5, 5}};
  // A reel that leaves at one side comes in at the other, and its 3 icons are there twice
  // meanwhile: a shift by 1 shows 15 + 3 icons, by 2 it shows 15 + 6.
  const struct {
    int shift;
    int flights;
    std::vector<int> top;
  } cases[] = {{1, 18, {5, 1, 2, 3, 4}}, {-1, 18, {2, 3, 4, 5, 1}}, {2, 21, {4, 5, 1, 2, 3}}};
  for (const auto& [by, flights, top] : cases) {
    SCOPED_TRACE(by);
    shift.shiftToRight = by;
    machine.CurrentReels()->SetupState(*ReadSpin("{}", map));
    const auto action = shift.Create(&machine, nullptr);
    action->Play();
    EXPECT_EQ(CountIcons(), flights);
    while (action->InProgress()) world.Step(0.05);
    EXPECT_EQ(CountIcons(), 15);
    for (int reel = 0; reel < 5; ++reel) EXPECT_EQ(Shown()[size_t(reel)], std::vector(3, top[size_t(reel)]));
  }
  // A shift by nothing must be over as soon as it is played.
  shift.shiftToRight = 0;
  const auto nothing = shift.Create(&machine, nullptr);
  nothing->Play();
  EXPECT_FALSE(nothing->InProgress());
}

TEST_F(ReelActionsTest, ARespinMayTurnAClearedReelAlone) {
  AddRespin<ReSpinActionCleanReel>().reelIndex = 2;
  AddRespin<ReSpinActionMakeSpin>().spinningReel = {2};
  const Map last{{1, 2, 3}, {1, 2, 3}, {7, 8, 9}, {1, 2, 3}, {1, 2, 3}};
  Write({ReadSpin("{}"), ReadSpin("{}", last)});
  machine.GetUI().TryStartSpin(false);
  world.Pass(0.1);
  int fewest = 15;
  while (!machine.IsReady()) {
    world.Step(0.01);
    fewest = std::min(fewest, CountIcons());
  }
  // Only the 3 icons of reel 2 may be gone at any time: 15 - 3.
  EXPECT_EQ(fewest, 12);
  EXPECT_EQ(Shown(), last);
}

// --- Free spins

// Shows nothing but the number of free spins.
class Counter : public SlotMachineUINullImpl {
 public:
  int freeSpins = 0;
  void SetFreeSpins(int count, const std::string&) override { freeSpins = count; }
};
class CountingMachine : public TestMachine {
 public:
  static CountingMachine& Make(engine::World& world) { return TestMachine::Make<CountingMachine>(world, {}); }
  // Hands out its own counter as the UI, so the test can read the number last set.
  engine::Ref<ISlotMachineUI> CreateUI() override { return &counter; }
  Counter counter;
  DESCRIBE(CountingMachine, (TestMachine))
};

TEST(FreeSpinDecreaseTest, AFreeSpinIsCountedWhenItStarts) {
  engine::TestWorld world;
  auto& machine = CountingMachine::Make(world);
  world.Pass(1);
  machine.spinStageActions = {&world.Root().AddChild("plugin").Add<ExtraSpinActionFreeSpinDecrease>()};
  machine.Write({0}, 2);
  machine.GetUI().TryStartSpin(false);
  world.Pass(0.1);
  // From here on no result comes. The reels keep turning, and a count of 1 out of 2 shows that it
  // drops at the start of the free spin, not with its result.
  machine.Server().isSilent = true;
  world.Pass(20);
  EXPECT_TRUE(machine.CurrentReels()->InProgress()) << "the first free spin waits for its result";
  EXPECT_EQ(machine.counter.freeSpins, 1);
}

}  // namespace
}  // namespace slot_machine

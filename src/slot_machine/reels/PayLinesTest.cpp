/*
 * Checks the actions that show winning lines on a machine of five reels with three rows. Each test
 * makes an action, plays it and compares two views of the scene: Shown lists the lit lines with
 * their marks, and Moving the ids of the icons in motion. The fixture sets the icons by hand, so
 * the ids to expect follow from payLines and the table in the constructor.
 */
#include <gtest/gtest.h>

#include "TestReels.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

// The lines of the first slot. Their icons move for two seconds.
struct PayLinesTest : testing::Test {
  engine::TestWorld world;
  ReelsMachine& machine = ReelsMachine::Make(world);
  PayLinesController& controller = *machine.reels->payLines;
  const app::SlotPayLines payLines{{1, 1, 1, 1, 1}, {0, 0, 0, 0, 0}, {2, 2, 2, 2, 2}, {0, 1, 2, 1, 0}};

  PayLinesTest() {
    machine.SetupStrips({1, 2, 3}, 9);
    world.Step(0.1);
    machine.reels->SetupState({{0, 0, 0, 0, 0}, {{1, 2, 3}, {4, 5, 6}, {7, 8, 9}, {1, 2, 3}, {4, 5, 6}}});
  }

  app::SlotWinningPayLine Win(int lineId, int matches, bool leftToRight = true) const {
    app::SlotWinningPayLine line;
    line.lineId = lineId;
    line.matchIcons = matches;
    line.leftToRight = leftToRight;
    line.line = payLines.at(size_t(lineId % 4));
    return line;
  }
  // "3: 00 11 22" for a line of which three marks show.
  std::string Shown() const {
    std::string shown;
    for (const auto& line : controller.GetLines()) {
      // Marks of a hidden line are not looked at, even if they are active themselves.
      if (!line->line->IsActive()) continue;
      shown += std::to_string(line->lineId) + ":";
      for (const auto& slot : line->lineSlots)
        if (slot->Owner().IsActive()) shown += " " + slot->Owner().name;
      shown += "; ";
    }
    return shown;
  }
  // Of the icons that move, by their ids.
  std::vector<int> Moving() const {
    std::vector<int> ids;
    for (const auto& item : machine.GetItems([](const auto&) { return true; }))
      if (ReelItemExtension::IsAnimationInProgress(*item)) ids.push_back(item->ItemId());
    return ids;
  }
};

TEST_F(PayLinesTest, ShowAllAtOnce) {
  controller.dontPlayIconAnimation = {8};
  const auto all = controller.ShowAllWinningLines({Win(3, 3), Win(0, 3)}, machine, payLines);
  EXPECT_EQ(Shown(), "");
  all->Play();
  EXPECT_EQ(Shown(), "0: 10 11 12; 3: 00 11 22; ");
  EXPECT_EQ(Moving(), (std::vector<int>{1, 2, 5, 9}));
  // The checks lie on both sides of the two seconds, at 1.8 and at 2.2.
  world.Pass(1.8);
  EXPECT_TRUE(all->InProgress());
  world.Pass(0.4);
  EXPECT_FALSE(all->InProgress());
  EXPECT_EQ(Shown(), "");

  const auto stopped = controller.ShowAllWinningLines({Win(3, 3)}, machine, payLines);
  stopped->Play();
  stopped->Stop();
  // Stop takes effect only when the action's process runs again, hence the step.
  world.Step(0.1);
  EXPECT_FALSE(stopped->InProgress());
  EXPECT_EQ(Moving(), std::vector<int>());
  EXPECT_THROW(controller.ShowAllWinningLines({}, machine, payLines), framework::Error);
}

TEST_F(PayLinesTest, ShowOneByOneUntilTheyAreStopped) {
  controller.dontPlayIconAnimation = {1, 4, 7};
  const auto cycle = controller.ShowAllWinningLinesOneByOne({Win(2, 3), Win(1, 3)}, machine, payLines);
  cycle->Play();
  std::string seen;
  for (int i = 0; i < 70; ++i, world.Step(0.1))
    if (const auto shown = Shown(); !shown.empty() && !seen.ends_with(shown)) seen += shown;
  EXPECT_EQ(seen, "1: 00 01 02; 2: 20 21 22; 1: 00 01 02; 2: 20 21 22; ");
  cycle->Stop();
  EXPECT_FALSE(cycle->InProgress());
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(Moving(), std::vector<int>());
}

TEST_F(PayLinesTest, ComeBackAfterTheReelsWereHidden) {
  const auto all = controller.ShowAllWinningLines({Win(3, 3)}, machine, payLines);
  const auto cycle = controller.ShowAllWinningLinesOneByOne({Win(2, 3)}, machine, payLines);
  // The cycle comes twice to prove that it can be played again after hiding the reels has ended
  // it.
  for (const auto& showing : {all, cycle, cycle}) {
    showing->Play();
    EXPECT_NE(Shown(), "");
    controller.Owner().SetActive(false);
    controller.Owner().SetActive(true);
    EXPECT_FALSE(showing->InProgress());
    EXPECT_EQ(Shown(), "");
  }
}

TEST_F(PayLinesTest, FollowTheSceneAndNotOnlyTheReels) {
  controller.linesRtl = {controller.lines[3]};
  controller.lines.pop_back();
  controller.rellsRemapping = {{4, 1}};
  controller.playAnimationOnIcons = {9};
  controller.ShowAllWinningLines({Win(9, 3), Win(3, 2, false)}, machine, payLines)->Play();
  EXPECT_EQ(world.TakeErrors(), "The scene has no pay line 9\n");
  EXPECT_EQ(Shown(), "3: 13 04; 3: 13 04; ");  // the line is on both lists
  // The win covers reels 3 and 4. Reel 3 moves its 2; reel 4 is shown on reel 1 and moves the 4
  // there, though its mark remains 04. The 9 moves by playAnimationOnIcons, and the ids come in
  // the order of the reels.
  EXPECT_EQ(Moving(), (std::vector<int>{4, 9, 2}));
}

}  // namespace
}  // namespace slot_machine

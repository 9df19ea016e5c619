/*
 * Checks which task is highlighted, how progress is counted, what a slot's button does and when a
 * slot's task is hidden. The first test needs just a bare world, as its tasks carry only ids and
 * flags; the others run a game against the fixture's server. Expectations within a test build on
 * one another, because the stored selection and the lock animations last from one to the next.
 */
#include <gtest/gtest.h>

#include "TasksWindowLauncher.h"
#include "app/services/TestGame.h"
#include "lobby/tiles/PlayLockAnimationData.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"

namespace sibling::canal {
namespace {

using enum DwTaskType;
using namespace TasksWindowLauncher;

// By default the task is a relic, for which SaveLastSelectedTask stores collection 0 without
// asking the collections. That lets the first test do without them.
DwTask TaskOf(int id, DwTaskType type = SecondCollectionItem, int goal = 0) {
  DwTask task;
  task.id = id;
  task.taskType = type;
  task.goal = goal;
  return task;
}

TEST(TasksWindowLauncherTest, WhatMattersMostComesFirst) {
  const engine::TestWorld world;
  const auto first = [](const std::vector<DwTask>& tasks) {
    const DwTask* const task = GetHighlightedTask(tasks);
    return task ? task->id : 0;
  };
  DwTask momentous = TaskOf(3), completed = TaskOf(4);
  momentous.isMomentous = completed.isCompleted = true;
  EXPECT_EQ(first({}), 0);
  EXPECT_EQ(first({TaskOf(1), TaskOf(2)}), 1);
  EXPECT_EQ(first({TaskOf(1), momentous, completed}), 4) << "its coins wait";
  SaveLastSelectedTask(TaskOf(2));
  EXPECT_EQ(first({TaskOf(1), TaskOf(2)}), 2) << "the player has looked at it last";
  EXPECT_EQ(first({TaskOf(1), TaskOf(2), momentous}), 3);
  // Task 2 is gone and no collection was stored with it, so the front of the list is taken.
  EXPECT_EQ(first({TaskOf(1), TaskOf(5)}), 1);
}

// A player on the way to the second slot, who has two of the five finds for its key.
struct TasksOnServerTest : testing::Test {
  backend::Server server{{.seed = 1, .project = backend::Project::Duskwater}};
  std::optional<app::TestGame> game;

  void Start(std::initializer_list<const char*> settings) {
    game.reset();
    game.emplace(server, "duskwater");
    for (const char* setting : settings) server.Switch(std::string("set ") + setting);
    game.reset();
    // The second game starts after the settings have been switched, so what it loads already
    // reflects them.
    game.emplace(server, "duskwater");
    const auto isThere = [] {
      return DwTasks::Current().Running() && DwSlots::Current().Running() &&
             DwCollections::Current().Running() && DwUserCollections::Current().Running();
    };
    // The services start while the world steps. At most 100 steps of 0.1 are made, about 10
    // seconds of game time, so a service that never runs fails the test instead of hanging it.
    for (int i = 0; i < 100 && !isThere(); ++i) game->world.Step(0.1);
    ASSERT_TRUE(isThere());
  }
};

TEST_F(TasksOnServerTest, ProgressCountsFindsKeysAndLevel) {
  Start({"park.finds.11 1", "park.finds.12 3", "level 2"});
  // Item 12 is there three times but counts once, so the collection has two of its five finds. The
  // goal itself, 13, needn't be among them.
  EXPECT_FLOAT_EQ(CalcTaskProgress(TaskOf(1, FirstCollectionItem, 13)), 2 / 5.f);
  EXPECT_FLOAT_EQ(CalcTaskProgress(TaskOf(1, SecondCollectionItem, 51)), 2 / 6.f);
  EXPECT_FLOAT_EQ(CalcTaskProgress(TaskOf(1, OpenSlot, 2)), 1 / 2.f) << "the key is missing";
  // At level 2 the third slot's level isn't reached either, so no part of it is done.
  EXPECT_FLOAT_EQ(CalcTaskProgress(TaskOf(1, OpenSlot, 3)), 0);
  EXPECT_EQ(GetButtonActionType(TaskOf(1, OpenSlot, 2)), OpenSlotButtonActionType::CollectionsWindow);
  EXPECT_EQ(GetButtonActionType(TaskOf(1, OpenSlot, 3)),
            OpenSlotButtonActionType::CollectionsWindowArtifactsTab);

  // The next find of the same collection comes before others, and then its relic.
  SaveLastSelectedTask(TaskOf(1, FirstCollectionItem, 11));
  // Item 21 is of another collection than 11, while relic 51 comes from that of 11. So task 3 wins
  // until a find of the same collection, task 4, joins the list.
  const std::vector<DwTask> others{TaskOf(2, FirstCollectionItem, 21), TaskOf(3, SecondCollectionItem, 51)};
  EXPECT_EQ(GetHighlightedTask(others)->id, 3);
  EXPECT_EQ(GetHighlightedTask({others[0], others[1], TaskOf(4, FirstCollectionItem, 12)})->id, 4);
}

TEST_F(TasksOnServerTest, ASlotIsSeenToOpenBeforeItsTaskIsDone) {
  Start({"level 2", "keysSilver 1"});
  DwTask task = TaskOf(1, OpenSlot, 2);
  EXPECT_TRUE(CanShowTask(task));
  // The animations are looked up by name, so this has to be the name of slot 2.
  lobby::PlayLockAnimationData::Add("Pirates");
  EXPECT_TRUE(CanShowTask(task)) << "the server hasn't opened it yet";
  task.isCompleted = true;
  // Completion alone turns the result, as the animation was already there at the expectation
  // before.
  EXPECT_FALSE(CanShowTask(task));
  lobby::PlayLockAnimationData::Remove("Pirates");
  EXPECT_TRUE(CanShowTask(task));
}

}  // namespace
}  // namespace sibling::canal

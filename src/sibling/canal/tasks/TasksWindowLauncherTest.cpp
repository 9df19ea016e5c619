#include <gtest/gtest.h>

#include "TasksWindowLauncher.h"
#include "engine/TestWorld.h"

namespace sibling::canal {
namespace {

DwTask TaskOf(int id, bool isMomentous = false, bool isCompleted = false) {
  DwTask task;
  task.id = id;
  task.taskType = DwTaskType::SecondCollectionItem;
  task.isMomentous = isMomentous;
  task.isCompleted = isCompleted;
  return task;
}

TEST(TasksWindowLauncherTest, WhatMattersMostComesFirst) {
  const engine::TestWorld world;
  const auto first = [](const std::vector<DwTask>& tasks) {
    const DwTask* const task = TasksWindowLauncher::GetHighlightedTask(tasks);
    return task ? task->id : 0;
  };
  EXPECT_EQ(first({}), 0);
  EXPECT_EQ(first({TaskOf(1), TaskOf(2)}), 1);
  EXPECT_EQ(first({TaskOf(1), TaskOf(2, true), TaskOf(3, false, true)}), 3) << "its coins wait";
  TasksWindowLauncher::SaveLastSelectedTask(TaskOf(2));
  EXPECT_EQ(first({TaskOf(1), TaskOf(2)}), 2) << "the player has looked at it last";
  EXPECT_EQ(first({TaskOf(1), TaskOf(2), TaskOf(3, true)}), 3);
  EXPECT_EQ(first({TaskOf(1), TaskOf(4)}), 1);
}

}  // namespace
}  // namespace sibling::canal

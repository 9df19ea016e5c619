#pragma once

#include "DwTasks.h"
#include "sibling/canal/DwSlots.h"

// Which tasks the player sees, how far each of them is, and where it leads.
namespace sibling::canal::TasksWindowLauncher {

// What is still missing for a slot to open.
enum class OpenSlotButtonActionType {
  Play,                          // the level: any quest brings experience
  CollectionsWindow,             // silver keys
  CollectionsWindowArtifactsTab  // gold keys
};
OpenSlotButtonActionType GetButtonActionType(const DwTask& task);

// Not while the park opens the slot that it asks for: the player sees that first.
bool CanShowTask(const DwTask& task);
std::vector<DwTask> FindVisible();

// What the player should look at first: a completed task, a momentous one, the one they have looked at last
// or one for the same collection, any other. None where there is none.
const DwTask* GetHighlightedTask(const std::vector<DwTask>& tasks);
void SaveLastSelectedTask(const DwTask& task);

float CalcTaskProgress(const DwTask& task);      // 0 to 1
std::string GetTabItemCode(const DwTask& task);  // the name of its picture

void OnTaskSelected(const DwTask& task);  // goes to where it can be done
void TryShowNotificationAsk(int taskId);  // after its reward

}  // namespace sibling::canal::TasksWindowLauncher

#include "TasksButton.h"

#include <algorithm>

#include "DwTasksWindow.h"
#include "sibling/canal/DwSlots.h"
#include "ui/FeaturePlace.h"

namespace sibling::canal {

REGISTER(TasksButton)
static const ui::PartOfPlace inPark("Park", "tasks/button"), inSlot("Slot", "tasks/slot");

// Somebody may have asked for the slot that opens in the park, and for what the player has found in one.
void TasksButton::OnEnable() {
  DwTasks& tasks = DwTasks::Current();
  _connections += tasks.OnChange.Connect([this] { Update(); });
  _connections += DwSlots::Current().OnSlotOpened.Connect([](const DwSlot& slot) {
    const auto asksForIt = [&](const DwTask& task) {
      return task.taskType == DwTaskType::OpenSlot && task.goal == slot.id;
    };
    DwTasks& tasks = DwTasks::Current();
    if (std::ranges::any_of(tasks.All(), asksForIt)) tasks.RequestConfig();
  });
  tasks.RequestConfig();
  Update();
}

void TasksButton::Update() { call->SetActive(DwTasks::Current().HasCompleted()); }
void TasksButton::OnPress() { DwTasksWindow::Open(); }

}  // namespace sibling::canal

#pragma once

#include <memory>
#include <vector>

#include "app/slot/IAction.h"

namespace sibling::canal::DwTaskComplete {

// A step of a spin that shows the tasks which a quest has completed. It lasts until the player has left them,
// and is done at once where there are none.
std::shared_ptr<app::IAction> CreateTaskCompleteViewAction(std::vector<int> completedTasks);

}  // namespace sibling::canal::DwTaskComplete

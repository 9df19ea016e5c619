#pragma once

#include "DwTasks.h"
#include "app/services/Replaceable.h"

namespace sibling::canal {

// Where testers may do a task by choosing it.
class ITasksDebug : public app::Replaceable<ITasksDebug> {
 public:
  virtual bool CompletesChosenTasks() const { return false; }
  virtual void CompleteTask(const DwTask& /*task*/) {}
};

}  // namespace sibling::canal

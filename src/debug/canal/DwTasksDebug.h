#pragma once

#include "sibling/canal/tasks/ITasksDebug.h"

namespace debug {

// While the "meta game test" is on, who chooses a task that asks for a find has done it.
class DwTasksDebug : public sibling::canal::ITasksDebug {
 public:
  static void MetaGameTestOn();
  static void MetaGameTestOff();

  bool CompletesChosenTasks() const override { return true; }
  void CompleteTask(const sibling::canal::DwTask& task) override;
};

}  // namespace debug

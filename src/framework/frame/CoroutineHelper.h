#pragma once

#include "engine/Component.h"

namespace framework {

// Runs the tasks of code that is no component. The tasks go on until the game ends, whatever scenes change.
class CoroutineHelper : public engine::Component {
 public:
  static CoroutineHelper& Instance();
  static engine::TaskHandle Start(engine::Task<> coroutine) { return Instance().Run(std::move(coroutine)); }
  static void Stop(const engine::TaskHandle& task) { task.Stop(); }

  DESCRIBE(CoroutineHelper, (Component))
};

}  // namespace framework

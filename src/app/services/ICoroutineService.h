#pragma once

#include "ServiceProvider.h"
#include "engine/Task.h"

namespace app {

// Runs the tasks of code that is no component, whatever scenes come and go.
class ICoroutineService {
 public:
  virtual ~ICoroutineService() = default;
  virtual engine::TaskHandle Start(engine::Task<> task) = 0;
  virtual void Stop(const engine::TaskHandle& task) = 0;
};

}  // namespace app

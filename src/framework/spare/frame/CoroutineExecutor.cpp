/*
 * Starts the executors together, then polls them until none is in progress. A second run throws
 * before starting anything.
 */
#include "CoroutineExecutor.h"

#include <algorithm>

#include "framework/values/Errors.h"

namespace framework {

engine::Task<> CoroutineExecutorRunner::Run() {
  if (std::exchange(_wasRunned, true)) throw InvalidOperationError("Runner can be runned only one time");
  for (const auto& executor : *_executors) executor->Run();
  // The frame is awaited after the check too, so even an empty list takes one.
  for (bool areFinished = false; !areFinished;) {
    areFinished = std::ranges::none_of(*_executors, &CoroutineExecutor::InProgress);
    co_await engine::NextFrame();
  }
}

}  // namespace framework

/*
 * Counts the requests to run in the background, one count for each world. A guard remembers
 * whether it holds a request, so that repeated calls on it change the count once.
 */
#include "AppInBackgroundService.h"

#include <utility>

#include "engine/World.h"
#include "framework/log/DebugUtils.h"
#include "framework/log/Log.h"

namespace framework {

static const engine::PerWorld<int> requests;

void AppInBackgroundService::Acquire() { ++*requests; }
void AppInBackgroundService::Release() {
  // The count stays at 0 here, so a surplus release can't swallow a later request.
  if (*requests < 1)
    Log::Error("[AppInBackgroundService] Release() is prior to Acquire() call");
  else
    --*requests;
}
int AppInBackgroundService::RefCount() { return *requests; }

static void LogState(std::string_view operation, bool acquired) {
  DebugUtils::Log(
      fmt::format("[AppInBackgroundUniqueGuard] {}(): {}", operation, acquired ? "True" : "False"));
}

void AppInBackgroundUniqueGuard::TryToAcquire() {
  // Logs the state before the call changes it.
  LogState("TryToAcquire", _acquired);
  if (!std::exchange(_acquired, true)) AppInBackgroundService::Acquire();
}
void AppInBackgroundUniqueGuard::TryToRelease() {
  LogState("TryToRelease", _acquired);
  if (std::exchange(_acquired, false)) AppInBackgroundService::Release();
}

}  // namespace framework

/*
 * Measures named stretches of time by a clock that never goes back, and logs them.
 */
#include "PerformanceStopwatch.h"

#include <fmt/chrono.h>

#include <chrono>
#include <map>

#include "engine/World.h"
#include "framework/log/Log.h"

namespace app {

using Clock = std::chrono::steady_clock;
static const engine::PerWorld<std::map<std::string, Clock::time_point>> activeTimers;

// A second start under the same name begins anew.
void PerformanceStopwatch::Start(const std::string& timerName) { (*activeTimers)[timerName] = Clock::now(); }

void PerformanceStopwatch::StopAndLogTime(const std::string& timerName) {
  // Takes the timer out, so a second stop logs nothing.
  const auto timer = activeTimers->extract(timerName);
  if (timer.empty()) return;
  const auto passed = std::chrono::duration_cast<std::chrono::microseconds>(Clock::now() - timer.mapped());
  // 1.5 seconds read "00:00:01.500000".
  framework::Log::Trace("[Timer] <b>{0}</b>: {1:%T}", timerName, passed);
}

}  // namespace app

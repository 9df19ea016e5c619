#pragma once

#include <string>

// Logs how long parts of the game take on a device.
namespace app::PerformanceStopwatch {

void Start(const std::string& timerName);
void StopAndLogTime(const std::string& timerName);  // does nothing for one that doesn't run

}  // namespace app::PerformanceStopwatch

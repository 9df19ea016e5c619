#pragma once

#include <string_view>

// Checks and direct lines in the engine's log, which error reports don't carry.
namespace framework::DebugUtils {

void Assert(bool condition, std::string_view message = "");
void AssertEquals(std::string_view expected, std::string_view real);
void Log(std::string_view message);
void LogWithTimer(std::string_view message);  // with the seconds since the start
void LogException(std::string_view message);

}  // namespace framework::DebugUtils

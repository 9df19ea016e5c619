/*
 * Throws an Error for a failed check, and passes lines straight to the log of the current world.
 * They don't go through Log, so they are written as given and its buffer doesn't keep them.
 */
#include "DebugUtils.h"

#include <fmt/core.h>

#include "engine/World.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

using Level = engine::Log::Level;

static void Write(Level level, std::string_view message) {
  engine::World::Current().log.Write(level, message);
}

void DebugUtils::Assert(bool condition, std::string_view message) {
  if (!condition) throw Error(std::string(message));
}

void DebugUtils::AssertEquals(std::string_view expected, std::string_view real) {
  // The text is put together before the check, even when both are equal.
  Assert(expected == real,
         fmt::format("[DebugUtils.AssertEquals()]\nexcpected: {0}\nreal: {1}", expected, real));
}

void DebugUtils::Log(std::string_view message) { Write(Level::Log, message); }
void DebugUtils::LogWithTimer(std::string_view message) {
  const auto seconds = float(engine::World::Current().Now().real);
  Log(fmt::format("{0}: {1}", StringConverter::ToString(seconds), message));
}
void DebugUtils::LogException(std::string_view message) { Write(Level::Exception, message); }

}  // namespace framework

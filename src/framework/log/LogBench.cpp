/*
 * Measures a trace line in a world whose log has no output against formatting the same text alone,
 * which shows what the log adds to the formatting.
 */
#include <fmt/format.h>

#include "Log.h"
#include "engine/Bench.h"
#include "engine/World.h"

namespace framework {
namespace {

MEASURE(ALogLineNobodyHears, 3) {
  engine::World world;
  world.log.output = nullptr;
  int id = 0;
  return engine::Compare(
      [&] { Log::Trace("[Bundles] {0} is loaded in {1} ms, {2} left", "slot_pirates_reels", ++id, 3.25); },
      [&] {
        engine::Use(
            fmt::format("[Bundles] {0} is loaded in {1} ms, {2} left", "slot_pirates_reels", ++id, 3.25));
      });
}

}  // namespace
}  // namespace framework

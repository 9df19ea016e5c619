/*
 * Writes the mark on start and resume and deletes it on pause, so that an end in the background
 * does not count as a crash.
 */
#include "MemoryCrashDetector.h"

#include "engine/World.h"
#include "engine/platform/Files.h"

namespace framework {

MemoryCrashDetector::MemoryCrashDetector() {
  // Must come before the call below, which writes the mark itself.
  engine::World::Current().Guard([&] { _hadCrashOnPreviousLaunch = engine::Files::Exists(FILE_NAME); });
  OnApplicationPause(false);
}

void MemoryCrashDetector::OnApplicationPause(bool pause) {
  engine::World::Current().Guard([&] {
    if (pause)
      engine::Files::Delete(FILE_NAME);
    else if (!engine::Files::Exists(FILE_NAME))
      engine::Files::Write(FILE_NAME, "The game is running.");
  });
}

}  // namespace framework

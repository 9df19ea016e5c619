/*
 * Takes the time from the world's UTC clock; Start and Reset both set the starting point to now,
 * and only Start leaves the watch running.
 */
#include "StopWatchMimic.h"

#include "engine/World.h"

namespace app {

static double Now() { return engine::World::Current().Now().utc; }

StopWatchMimic StopWatchMimic::StartNew() {
  StopWatchMimic watch;
  watch.Start();
  return watch;
}
void StopWatchMimic::Start() {
  _startTime = Now();
  _isRunning = true;
}
void StopWatchMimic::Reset() {
  _startTime = Now();
  _isRunning = false;
}
double StopWatchMimic::SinceStart() const { return Now() - _startTime; }

}  // namespace app

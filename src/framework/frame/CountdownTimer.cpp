/*
 * Adds up the time of finished runs and the time since the last start, so a stopped timer stands
 * still.
 */
#include "CountdownTimer.h"

#include "engine/World.h"

namespace framework {

static double Now() { return engine::World::Current().Now().real; }

void CountdownTimer::Start() {
  // A repeated Start doesn't move the starting point.
  if (!_started) _started = Now();
}

void CountdownTimer::Stop() {
  // Must come before the reset, which would lose the time of the current run.
  _elapsed = _timeSeconds - SecondsRemaining();
  _started.reset();
}

double CountdownTimer::SecondsRemaining() const {
  return _timeSeconds - _elapsed - (_started ? Now() - *_started : 0);
}

}  // namespace framework

#pragma once

#include <cstdint>

#include "engine/TypeInfo.h"
#include "engine/World.h"

namespace app {

// The seconds that a reply gave, running down since it was read, also while the game is in the background;
// below zero once they are over.
class Countdown {
 public:
  Countdown(double seconds = 0) : _seconds(seconds), _start(Now()) {}

  double Seconds() const { return _seconds; }  // that the reply gave
  double Left() const { return _seconds - (Now() - _start); }
  int64_t WholeLeft() const { return int64_t(Left()); }

 private:
  static double Now() { return engine::World::Current().Now().real; }

  double _seconds;
  double _start;
};

}  // namespace app

// In replies it is the number of seconds.
template <>
const engine::TypeInfo& engine::TypeOf<app::Countdown>();

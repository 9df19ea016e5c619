#pragma once

#include <functional>
#include <utility>

#include "World.h"

namespace engine {

// Waits until the test holds, but no longer than so many seconds of real time.
inline Until UntilOrAfter(double seconds, std::function<bool()> test) {
  const FrameTime& now = World::Current().Now();
  return Until(
      [&now, end = now.real + seconds, test = std::move(test)] { return test() || now.real >= end; });
}

}  // namespace engine

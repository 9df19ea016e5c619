#pragma once

#include <chrono>
#include <cstdint>
#include <ratio>

#include "engine/TypeInfo.h"

namespace framework {

// Counted in steps of 100 ns, as servers and stored files give them.
using TimeSpan = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

// What calendar and clock show, and whose clock that is.
struct DateTime {
  enum class Kind { Unspecified, Utc, Local };

  std::chrono::local_time<TimeSpan> time;
  Kind kind = Kind::Unspecified;

  // By the running game's clock.
  static DateTime UtcNow();
  static DateTime Now();           // where the player is
  DateTime ToLocalTime() const;    // of a universal time
  TimeSpan OffsetFromUtc() const;  // what the player's clock is ahead

  bool operator==(const DateTime&) const = default;
};

}  // namespace framework

// In replies it is a text.
template <>
const engine::TypeInfo& engine::TypeOf<framework::DateTime>();

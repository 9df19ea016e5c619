/*
 * Takes the current time from the world's clock and converts it with the system's time zone offset
 * for that very moment, so summer time is followed.
 */
#include "DateTime.h"

#include <cmath>
#include <ctime>

#include "engine/World.h"

namespace framework {

static std::chrono::seconds OffsetAt(std::time_t moment) {
  std::tm local{};
  localtime_r(&moment, &local);
  return std::chrono::seconds(local.tm_gmtoff);
}

static std::time_t SecondsOf(std::chrono::local_time<TimeSpan> time) {
  return std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count();
}

std::chrono::seconds OffsetOfUtc(std::chrono::local_time<TimeSpan> time) { return OffsetAt(SecondsOf(time)); }

// The offset depends on the UTC moment, which isn't known yet, so the local time first stands in
// for it: 12:00 at +3 hours leads to 09:00, where the offset is looked up again.
std::chrono::seconds OffsetOfLocal(std::chrono::local_time<TimeSpan> time) {
  return OffsetOfUtc(time - OffsetOfUtc(time));
}

DateTime DateTime::UtcNow() {
  const double seconds = engine::World::Current().Now().utc;
  return {std::chrono::local_time<TimeSpan>(TimeSpan(std::llround(seconds * TimeSpan::period::den))),
          Kind::Utc};
}

DateTime DateTime::Now() { return UtcNow().ToLocalTime(); }

DateTime DateTime::ToLocalTime() const { return {time + OffsetOfUtc(time), Kind::Local}; }

}  // namespace framework

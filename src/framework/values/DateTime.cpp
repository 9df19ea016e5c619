/*
 * Takes the time from the world's clock, turns it into the player's local time and tells how far
 * that is ahead. It also describes DateTime to the engine as a scalar that is read and written as
 * text. Both directions of conversion share Offset.
 */
#include "DateTime.h"

#include <cmath>

#include "StringConverter.h"
#include "engine/World.h"
#include "engine/platform/LocalTime.h"

template <>
const engine::TypeInfo& engine::TypeOf<framework::DateTime>() {
  using framework::DateTime;
  static const TypeInfo type{
      .kind = TypeInfo::Kind::Scalar,
      .get = [](const void* date) -> Scalar {
        return framework::StringConverter::ToString(*static_cast<const DateTime*>(date));
      },
      .set =
          [](void* date, const Scalar& value) {
            const std::string text = ToText(value);
            // An empty text leaves the date as it was, and still counts as set.
            if (!text.empty()) *static_cast<DateTime*>(date) = framework::StringConverter::ToDateTime(text);
            return true;
          }};
  return type;
}

namespace framework {

using engine::LocalTime;

DateTime DateTime::UtcNow() {
  const double seconds = engine::World::Current().Now().utc;
  // A second has 10,000,000 steps, so 1.5 seconds become 15,000,000.
  return {std::chrono::local_time<TimeSpan>(TimeSpan(std::llround(seconds * TimeSpan::period::den))),
          Kind::Utc};
}

DateTime DateTime::Now() { return UtcNow().ToLocalTime(); }

// In whole minutes, as zones are written; times before the first zones had odd seconds.
static TimeSpan Offset(LocalTime::Moment local, double utc) {
  const auto offset = local.time_since_epoch() - std::chrono::seconds(std::llround(utc));
  // Local 12:00:00 against 09:30:17 gives 2:29:43, which is rounded to 2:30.
  return std::chrono::round<std::chrono::minutes>(offset);
}

DateTime DateTime::ToLocalTime() const {
  // Rounded down, so that half a second before 1970 belongs to second -1 and not to 0. The
  // fraction isn't lost, as the offset is added to the full time.
  const double utc = std::floor(std::chrono::duration<double>(time.time_since_epoch()).count());
  return {time + Offset(LocalTime::FromUtc(utc), utc), Kind::Local};
}

TimeSpan DateTime::OffsetFromUtc() const {
  if (kind != Kind::Local) return {};
  const auto local = std::chrono::floor<std::chrono::seconds>(time);
  return Offset(local, LocalTime::ToUtc(local));
}

}  // namespace framework

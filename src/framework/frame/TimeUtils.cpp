/*
 * Converts between the engine's clock, Unix seconds and DateTime, and works out times of day and
 * deadlines. Time stamps come from the world's utc clock, while TimeMark counts on its real clock,
 * so values of the two can't be mixed.
 */
#include "TimeUtils.h"

#include <cmath>

#include "engine/World.h"
#include "framework/values/Errors.h"

namespace framework {

// Rounds to the nearest tick, so a fraction such as 0.1 isn't cut to the tick below.
static TimeSpan ToTimeSpan(double seconds) { return TimeSpan(std::llround(seconds * TimeSpan::period::den)); }
static double ToSeconds(TimeSpan time) { return std::chrono::duration<double>(time).count(); }

DateTime TimeUtils::StartUnixTime() { return {{}, DateTime::Kind::Utc}; }

double TimeUtils::GetTimeStampAsDouble() { return engine::World::Current().Now().utc; }

int64_t TimeUtils::GetTimeStampAsLong() { return int64_t(GetTimeStampAsDouble()); }

std::string TimeUtils::GetTimeStamp() { return std::to_string(GetTimeStampAsLong()); }

DateTime TimeUtils::FromUnixTimestamp(double timestamp) {
  constexpr double year1 = -62135596800, year10000 = 253402300800;
  // Written as a negation so that NaN, which fails both comparisons, is refused as well.
  if (!(timestamp >= year1 && timestamp < year10000))
    throw OutOfRangeError("Time stamp is out of the calendar", "timestamp");
  return {StartUnixTime().time + ToTimeSpan(timestamp), DateTime::Kind::Utc};
}

double TimeUtils::GetTimeDifference(const DateTime& startTime) {
  return ToSeconds(DateTime::UtcNow().time - startTime.time);
}

int64_t TimeUtils::ToTimeStampAsLong(const DateTime& dateTime) {
  // DateTime counts from 1970 itself, so there is no start to subtract.
  return std::chrono::duration_cast<std::chrono::seconds>(dateTime.time.time_since_epoch()).count();
}

DateTime TimeTools::Clamp(const DateTime& value, const DateTime& min, const DateTime& max) {
  if (value.time < min.time) return min;
  return value.time > max.time ? max : value;
}

// Hours may have a fraction: 22.5 is 81000 seconds after midnight, or 22:30.
static DateTime OnSameDay(const DateTime& value, double hours) {
  return {std::chrono::floor<std::chrono::days>(value.time) + ToTimeSpan(hours * 3600), value.kind};
}

DateTime TimeTools::GetLastEvening(const DateTime& value, double hours) {
  DateTime evening = OnSameDay(value, hours);
  // For 22 o'clock, 21:59 gives yesterday's 22:00, while 22:00 sharp gives itself.
  if (evening.time > value.time) evening.time -= std::chrono::days(1);
  return evening;
}

DateTime TimeTools::GetNextMorning(const DateTime& value, double hours) {
  DateTime morning = OnSameDay(value, hours);
  if (morning.time < value.time) morning.time += std::chrono::days(1);
  return morning;
}

static double ElapsedSinceStart() { return engine::World::Current().Now().real; }

TimeMark::TimeMark(double seconds) : _finishTimeMark(ElapsedSinceStart() + seconds), _isReady(seconds <= 0) {}

double TimeMark::GetTimeToFinish() {
  const double left = _finishTimeMark - ElapsedSinceStart();
  // Being reached is noted only when someone asks, and then it stays.
  _isReady |= left <= 0;
  return _isReady ? 0 : left;
}

// Halves go to the even number, and 0.4 gives 0 while the mark is still active.
int TimeMark::GetTimeToFinishAsInt() { return int(std::nearbyint(GetTimeToFinish())); }

}  // namespace framework

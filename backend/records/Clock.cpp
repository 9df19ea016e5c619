/*
 * Turns wire times into seconds since 1970 and back; reading takes the zone into account, and
 * writing gives UTC.
 */
#include "Clock.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>

namespace backend {

using namespace std::chrono;

Moment ReadMoment(const std::string& text) {
  int year = 0;
  unsigned month = 0, day = 0;
  int hour = 0, minute = 0, second = 0, length = 0;
  // %n isn't counted among the six, and tells where the seconds end: a sign sought from there
  // can't be a hyphen of the date.
  if (std::sscanf(text.c_str(), "%4d-%2u-%2uT%2d:%2d:%2d%n", &year, &month, &day, &hour, &minute, &second,
                  &length) != 6)
    return system_clock::to_time_t(system_clock::now());

  const sys_days date = std::chrono::year(year) / std::chrono::month(month) / std::chrono::day(day);
  const Moment local = (date.time_since_epoch() + hours(hour) + minutes(minute) + seconds(second)) / 1s;

  const size_t zone = text.find_first_of("+-", length);
  int zoneHours = 0, zoneMinutes = 0;
  if (zone == std::string::npos ||
      std::sscanf(text.c_str() + zone + 1, "%2d:%2d", &zoneHours, &zoneMinutes) != 2)
    return local;
  // "12:00:00+02:00" is 7200 seconds ahead of UTC, which makes it 10:00.
  const Moment ahead = zoneHours * 3600 + zoneMinutes * 60;
  return text[zone] == '+' ? local - ahead : local + ahead;
}

std::string WriteMoment(Moment moment) {
  const sys_seconds time{seconds(moment)};
  // Rounds down before 1970 too: -1 is 23:59:59 on 1969-12-31, where cutting off would give
  // 1970-01-01.
  const auto date = floor<days>(time);
  const year_month_day day(date);
  const hh_mm_ss clock(time - date);
  char text[64];
  std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d.0000000Z", int(day.year()),
                unsigned(day.month()), unsigned(day.day()), int(clock.hours().count()),
                int(clock.minutes().count()), int(clock.seconds().count()));
  return text;
}

}  // namespace backend

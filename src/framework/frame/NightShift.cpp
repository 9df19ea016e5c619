/*
 * Leaves a time alone if it is near or falls in the day, and otherwise moves it to the end of its
 * night.
 */
#include "NightShift.h"

#include <utility>

#include "TimeUtils.h"

namespace framework {

NightShift::NightShift(double nightStart, double nightEnd, double notAffectedMin,
                       std::function<DateTime()> getNowOverride)
    : _nightStart(nightStart),
      _nightEnd(nightEnd),
      _notAffectedMin(notAffectedMin),
      _getNow(getNowOverride ? std::move(getNowOverride) : DateTime::Now) {}

DateTime NightShift::MoveTimeToNextMorning(const DateTime& time) const {
  // The limit counts from now: at 01:45 with 30 minutes, 02:00 stays but 02:15 may move.
  if (time.time < _getNow().time + std::chrono::duration<double, std::ratio<60>>(_notAffectedMin))
    return time;
  const DateTime morning = TimeTools::GetNextMorning(time, _nightEnd);
  const DateTime evening = TimeTools::GetLastEvening(morning, _nightStart);
  // From 23 to 7, 02:00 lies between the two and becomes 07:00, while noon comes before its
  // evening and stays.
  return evening.time < time.time && time.time < morning.time ? morning : time;
}

}  // namespace framework

#pragma once

#include <cstdint>
#include <string>

#include "framework/values/DateTime.h"

namespace framework {

// Unix time: seconds since the start of 1970, universal time.
namespace TimeUtils {

DateTime StartUnixTime();
double GetTimeStampAsDouble();
int64_t GetTimeStampAsLong();
std::string GetTimeStamp();
DateTime FromUnixTimestamp(double timestamp);
double GetTimeDifference(const DateTime& startTime);  // seconds from then to now
int64_t ToTimeStampAsLong(const DateTime& dateTime);  // whatever its zone

}  // namespace TimeUtils

namespace TimeTools {

DateTime Clamp(const DateTime& value, const DateTime& min, const DateTime& max);
// The closest time at so many o'clock that isn't after the value, or before it.
DateTime GetLastEvening(const DateTime& value, double hours);
DateTime GetNextMorning(const DateTime& value, double hours);

}  // namespace TimeTools

// A deadline so many seconds from now. Once it is reached, it stays so.
class TimeMark {
 public:
  explicit TimeMark(double seconds = 0);

  bool IsActive() { return GetTimeToFinish() > 0; }
  double GetTimeToFinish();
  int GetTimeToFinishAsInt();

 private:
  double _finishTimeMark;
  bool _isReady;
};

}  // namespace framework

/*
 * Gives the last spin in local time, or nothing when the timestamp is below 1.
 */
#include "SlotAvailabilityInfo.h"

#include "framework/frame/TimeUtils.h"

namespace app {

std::optional<framework::DateTime> SlotAvailabilityInfo::LastSpin() const {
  if (lastSpinUnixTimeStamp < 1) return {};
  return framework::TimeUtils::FromUnixTimestamp(double(lastSpinUnixTimeStamp)).ToLocalTime();
}

}  // namespace app

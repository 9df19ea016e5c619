/*
 * Turns UTC seconds into clock readings and back, and writes such readings as text through ICU.
 * Both conversions take their offset from one set of zone rules, so a change of zone counts for
 * later conversions and leaves moments already made as they are. The text functions never ask for
 * the zone, because a moment is already shifted.
 */
#include "LocalTime.h"

#include <unicode/smpdtfmt.h>
#include <unicode/timezone.h>

#include <cmath>
#include <memory>
#include <stdexcept>

#include "Device.h"
#include "engine/World.h"

namespace engine {

namespace {

struct Zone {
  std::unique_ptr<icu::TimeZone> rules{icu::TimeZone::createDefault()};

  // East of Greenwich, in seconds.
  double OffsetAt(double time, bool isLocal) const {
    int32_t offset = 0;
    int32_t summerOffset = 0;
    UErrorCode error = U_ZERO_ERROR;
    // ICU counts in milliseconds, hence the factor of 1000 both ways. The standard and the summer
    // part come apart and have to be added: 7200000 and 3600000 make 10800 seconds.
    rules->getOffset(time * 1000, isLocal, offset, summerOffset, error);
    return (offset + summerOffset) / 1000.0;
  }
};
const PerWorld<Zone> zone;

// A moment is what the clock shows, whatever the zone.
std::string Write(LocalTime::Moment moment, icu::DateFormat& format) {
  // GMT adds nothing to the moment; any other zone would shift it a second time.
  format.setTimeZone(*icu::TimeZone::getGMT());
  const auto time = std::chrono::duration<double, std::milli>(moment.time_since_epoch()).count();
  icu::UnicodeString date;
  std::string text;
  return format.format(time, date).toUTF8String(text);
}

}  // namespace

LocalTime::Moment LocalTime::Now() { return FromUtc(World::Current().Now().utc); }

LocalTime::Moment LocalTime::FromUtc(double secondsSince1970) {
  const double local = secondsSince1970 + zone->OffsetAt(secondsSince1970, false);
  return Moment(std::chrono::microseconds(std::llround(local * 1e6)));
}

double LocalTime::ToUtc(Moment moment) {
  const double local = std::chrono::duration<double>(moment.time_since_epoch()).count();
  // At two hours east, a reading of 7200 gives 7200 - 7200 = 0.
  return local - zone->OffsetAt(local, true);
}

std::string LocalTime::ShortDate(Moment moment) {
  const icu::Locale locale(Device::Facts().locale.c_str());
  const std::unique_ptr<icu::DateFormat> format(
      icu::DateFormat::createDateInstance(icu::DateFormat::kShort, locale));
  return Write(moment, *format);
}

std::string LocalTime::Format(Moment moment, const std::string& pattern, const std::string& language) {
  UErrorCode error = U_ZERO_ERROR;
  icu::SimpleDateFormat format(icu::UnicodeString::fromUTF8(pattern), icu::Locale(language.c_str()), error);
  // U_FAILURE lets mere warnings pass, such as ICU falling back to another locale's data.
  if (U_FAILURE(error)) throw std::invalid_argument("Dates can't be written as " + pattern);
  return Write(moment, format);
}

void LocalTime::SetZone(const std::string& name) {
  std::unique_ptr<icu::TimeZone> rules(icu::TimeZone::createTimeZone(name.c_str()));
  // For a name it doesn't know ICU returns the unknown zone, not null. The check stands before the
  // assignment, so a wrong name leaves the old rules in force.
  if (*rules == icu::TimeZone::getUnknown()) throw std::invalid_argument("Unknown time zone: " + name);
  zone->rules = std::move(rules);
}

}  // namespace engine

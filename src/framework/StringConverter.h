#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "DateTime.h"

// The one text form of each type of value, whatever the player's language: for stored files, the server
// and JSON. What can't be read is a FormatError, a number that doesn't fit an OverflowError.
namespace framework::StringConverter {

std::string ToString(int32_t value);
std::string ToString(int64_t value);
std::string ToString(float value);            // 7 digits
std::string ToString(double value);           // 15 digits
std::string ToString(bool value);             // "True" or "False"
std::string ToString(const DateTime& value);  // 2026-01-31T23:59:58
std::string ToString(TimeSpan value);         // P1DT2H3M4.5S

int32_t ToInt32(std::string_view text);
int64_t ToInt64(std::string_view text);
float ToFloat(std::string_view text);
double ToDouble(std::string_view text);
bool ToBoolean(std::string_view text);
DateTime ToDateTime(std::string_view text);
TimeSpan ToTimeSpan(std::string_view text);

int32_t TryToInt32(std::string_view text, int32_t fallback);
bool TryToBoolean(std::string_view text, bool fallback);
bool IsFloat(std::string_view text);  // only digits and a sign, in fact

// With seven digits of the second, and the zone: Z, +03:00 or none. A moment with a zone is read into the
// device's local time.
std::string ServerDateToString(const DateTime& value);
DateTime ServerDateFromString(std::string_view text);

}  // namespace framework::StringConverter

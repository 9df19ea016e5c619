#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "DateTime.h"
#include "EnumUtils.h"
#include "Errors.h"
#include "Guid.h"
#include "engine/Geometry.h"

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
std::string ToString(const Guid& value);
std::string ToString(const engine::Vector2& value);  // 1.5,-2
std::string ToString(const engine::Vector3& value);

int32_t ToInt32(std::string_view text);
int64_t ToInt64(std::string_view text);
float ToFloat(std::string_view text);
double ToDouble(std::string_view text);
bool ToBoolean(std::string_view text);
DateTime ToDateTime(std::string_view text);
TimeSpan ToTimeSpan(std::string_view text);
Guid ToGuid(std::string_view text);  // with or without hyphens, braces or parentheses
engine::Vector2 ToVector2(std::string_view text);
engine::Vector3 ToVector3(std::string_view text);

bool TryToInt64(std::string_view text, int64_t& number);
int32_t TryToInt32(std::string_view text, int32_t fallback);
bool TryToBoolean(std::string_view text, bool fallback);
bool IsFloat(std::string_view text);  // only digits and a sign, in fact

// With seven digits of the second, and the zone: Z, +03:00 or none. A moment with a zone is read into the
// device's local time.
std::string ServerDateToString(const DateTime& value);
DateTime ServerDateFromString(std::string_view text);

// The names of an enumeration's value, or of the flags that it joins; its number when they don't fit.
template <class Enum>
std::string EnumToString(Enum value) {
  if (const std::string_view name = engine::NameOf(value); !name.empty()) return std::string(name);
  std::string names;
  auto rest = uint64_t(value);
  for (const auto& [name, flag] : NamedValues(value)) {
    if (uint64_t(flag) == 0 || (rest & uint64_t(flag)) != uint64_t(flag)) continue;
    rest &= ~uint64_t(flag);
    names += (names.empty() ? "" : ", ") + std::string(name);
  }
  return rest || names.empty() ? ToString(int64_t(value)) : names;
}

// By its name in any case, or its number.
template <class Enum>
Enum ToEnum(std::string_view text) {
  if (const auto value = EnumUtils::TryGetValueByLowerCaseString<Enum>(text)) return *value;
  int64_t number = 0;
  if (TryToInt64(text, number)) return Enum(number);
  throw ArgumentError("Requested value was not found: " + std::string(text), "value");
}
template <class Enum>
Enum TryToEnum(std::string_view text, Enum fallback) {
  int64_t number = 0;
  if (TryToInt64(text, number)) return Enum(number);
  return EnumUtils::GetValueByLowerCaseString(text, fallback);
}

// The texts of all items in one line. Empty ones at its start leave no separator.
template <class Items, class Converter>
std::string ToCSV(const Items& items, std::string_view separator, const Converter& converter) {
  std::string line;
  for (const auto& item : items) {
    if (!line.empty()) line += separator;
    line += converter(item);
  }
  return line;
}
template <class Items>
std::string ToCSV(const Items& items, std::string_view separator = ",") {
  return ToCSV(items, separator, [](const auto& item) {
    if constexpr (std::convertible_to<decltype(item), std::string_view>)
      return std::string_view(item);
    else
      return ToString(item);
  });
}

}  // namespace framework::StringConverter

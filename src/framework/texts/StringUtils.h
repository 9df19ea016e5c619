#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Locale.h"
#include "framework/values/EnumUtils.h"
#include "framework/values/Errors.h"

// Texts for timers, numbers and prices, and small changes of texts.
namespace framework::StringUtils {

class NegativeTimeException : public Error {
  using Error::Error;
};

// What days, hours, minutes and seconds are called.
struct LocTimeNames {
  LocTimeNames() = default;
  LocTimeNames(std::string days, std::string hours, std::string minutes, std::string seconds)
      : names{std::move(days), std::move(hours), std::move(minutes), std::move(seconds)}, inited(true) {}
  std::array<std::string, 4> names;
  bool inited = false;
};

std::string TimeToString(int64_t seconds, bool showZeroHours = true);  // 25:00:00
// 23:59:59 for less than a day, and else 1d 1h.
std::string TimeToTimerString(int64_t time, bool forceString = false);
// The largest units that aren't zero.
std::string TimeToFormatString(int64_t seconds, const LocTimeNames& locTimeNames, bool showDays = true,
                               int maxValuesInTime = 2, bool showZeroValues = false,
                               bool addSpaceBeforeLetters = false);
// Here the names are keys of texts with a place for "value": 1 day 2 hours.
std::string TimeToFormatStringPlural(int64_t seconds, const LocTimeNames& locTimeNames, bool showDays = true,
                                     int maxValuesInTime = 2);

std::string NormalizeNumber(int64_t value, int minLength = 2);  // 05
std::string ToShortNumberString(double value, const Culture& culture = Locale::CurrentCulture(),
                                int numbersAfterDot = 2);  // 1.23M
std::string FormatNumber(int64_t value, int groupBy = 3, std::string_view separator = " ");
std::string FormatLongNumberThousands(int64_t value, std::string_view separator = " ");
std::string ToDollarPrice(int price);
std::string ToDollarPrice(float price);
std::string ToVkPrice(int64_t price);

inline bool IsEmptyOrZero(std::string_view text) { return text.empty() || text == "0"; }
inline void SetNullToEmpty(std::optional<std::string>& text) {
  if (!text) text.emplace();
}
inline std::string ConvertToStringIfNull(const std::optional<std::string>& text) {
  return text.value_or("null");
}
std::string NormalizeLineBreaks(std::string_view text);  // each becomes "\r\n"
std::string Reverse(std::string_view text);
// The digits of a text with the points, commas and spaces between them.
inline constexpr std::string_view NUMBER_ADDITIONAL_CHARS = " ,.";
std::string ExtractNumbersChars(std::string_view text);
std::string GetCommonStartPartOfAll(const std::vector<std::string>& texts);
std::string FirstLetterToUpper(std::string_view text);
std::string AddSlashes(std::string_view text);  // before each "\" and quote
std::string NormalizeSlashes(std::string_view text, bool deleteEndSlash = false);
std::string_view Trim(std::string_view text, std::string_view characters = " \t\n\v\f\r");
std::string TrimLastCharacter(std::string_view text);  // however often it stands there

template <class Items>
std::string Join(const Items& items, std::string_view separator) {
  return fmt::to_string(fmt::join(items, separator));
}

// Whatever the case; the zero value for an unknown name.
template <class Enum>
Enum ParseEnum(std::string_view text) {
  return EnumUtils::GetValueByLowerCaseString(text, Enum());
}
template <class Enum>
bool TryParseEnum(std::string_view text, Enum& value) {
  const auto found = EnumUtils::TryGetValueByLowerCaseString<Enum>(text);
  value = found.value_or(Enum());
  return found.has_value();
}

}  // namespace framework::StringUtils

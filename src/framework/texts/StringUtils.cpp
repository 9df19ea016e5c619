/*
 * Turns durations, numbers and prices into texts and makes small changes to strings. The two
 * duration formats with unit names both let TimeParts choose which units to show and then join the
 * pieces with spaces. Several functions take their language or number style from the current
 * locale or culture, so the same input can give another text after a switch. Strings are UTF-8,
 * and code that cuts at a character steps over trail bytes to avoid splitting it.
 */
#include "StringUtils.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utf8.h>

#include <algorithm>

#include "LocaleExtension.h"
#include "framework/log/DebugUtils.h"

namespace framework {

namespace {

// A duration from its largest unit that isn't zero on.
struct TimeParts {
  TimeParts(int64_t seconds, bool showDays, int maxValues, bool showZeroValues) {
    // Without days the hours take up the whole duration: 90000 seconds become 25 hours instead of
    // 1 day and 1 hour.
    const int64_t days = showDays ? seconds / 86400 : 0;
    values = {days, (seconds - days * 86400) / 3600, seconds / 60 % 60, seconds % 60};
    while (first < 3 && values[first] == 0) ++first;
    // The search for the first unit stops at the seconds, so a duration of 0 still shows one
    // value. For 90061 seconds and two values the range is days and hours. Zeros are then dropped
    // from the end only, so 86400 shows just the day, but a zero between two shown units stays.
    end = std::min(first + size_t(std::max(maxValues, 1)), values.size());
    if (!showZeroValues)
      while (end > first + 1 && values[end - 1] == 0) --end;
  }
  std::array<int64_t, 4> values;
  size_t first = 0, end;
};

size_t StartOfLastCharacter(std::string_view text) {
  size_t start = text.size();
  // The condition does the stepping and stops on the first byte that isn't a trail byte. For "aя",
  // three bytes long, it goes from 3 to 2 and then to 1.
  while (start > 0 && U8_IS_TRAIL(text[--start])) {
  }
  return start;
}

}  // namespace

std::string StringUtils::TimeToString(int64_t seconds, bool showZeroHours) {
  if (seconds < 0) throw NegativeTimeException("getTimeText() negative time!");
  const int64_t hours = seconds / 3600;
  const std::string rest = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
  return hours > 0 || showZeroHours ? fmt::format("{:02}:{}", hours, rest) : rest;
}

std::string StringUtils::TimeToTimerString(int64_t time, bool forceString) {
  // Negative times come this way too unless forceString is set, and TimeToString throws for them.
  if (time < 86400 && !forceString) return TimeToString(time, false);
  static const LocTimeNames russian("д", "ч", "мин", "сек"), english("d", "h", "min", "sec");
  return TimeToFormatString(time, Locale::CurrentLocale().locale == "ru" ? russian : english);
}

std::string StringUtils::TimeToFormatString(int64_t seconds, const LocTimeNames& locTimeNames, bool showDays,
                                            int maxValuesInTime, bool showZeroValues,
                                            bool addSpaceBeforeLetters) {
  const TimeParts parts(seconds, showDays, maxValuesInTime, showZeroValues);
  std::vector<std::string> texts;
  for (size_t i = parts.first; i < parts.end; ++i) {
    // When zeros are shown, units after the first are padded to two digits, so 3605 seconds give
    // "1h 00min".
    const int digits = showZeroValues && i > parts.first ? 2 : 1;
    texts.push_back(fmt::format("{:0{}}{}{}", parts.values[i], digits, addSpaceBeforeLetters ? " " : "",
                                locTimeNames.names[i]));
  }
  return Join(texts, " ");
}

std::string StringUtils::TimeToFormatStringPlural(int64_t seconds, const LocTimeNames& locTimeNames,
                                                  bool showDays, int maxValuesInTime) {
  const TimeParts parts(seconds, showDays, maxValuesInTime, false);
  std::vector<std::string> texts;
  for (size_t i = parts.first; i < parts.end; ++i)
    texts.push_back(
        LocaleExtension::GetText(Locale::CurrentLocale(), locTimeNames.names[i], parts.values[i]));
  return Join(texts, " ");
}

std::string StringUtils::NormalizeNumber(int64_t value, int minLength) {
  DebugUtils::Assert(minLength > 1, "normalizeNumber() Unnecessary normalizing!");
  // A minus sign takes up one place of the width, so -5 at length 2 stays "-5".
  return fmt::format("{:0{}}", value, minLength);
}

std::string StringUtils::ToShortNumberString(double value, const Culture& culture, int numbersAfterDot) {
  // Must run from large to small, as the first size that fits is taken: 1234567 passes over 1e12
  // and 1e9, is divided by 1e6 and gets "M".
  static constexpr std::pair<double, char> letters[] = {{1e12, 'T'}, {1e9, 'B'}, {1e6, 'M'}, {1e3, 'K'}};
  const std::string format = "0." + std::string(size_t(numbersAfterDot), '#');
  for (const auto& [size, letter] : letters)
    if (value >= size) return culture.Format(value / size, format) + letter;
  return culture.Format(value, format);
}

std::string StringUtils::FormatNumber(int64_t value, int groupBy, std::string_view separator) {
  // With a step of zero the loop below would never end.
  if (groupBy < 1) throw OutOfRangeError("Groups need at least one digit", "groupBy");
  std::string text = fmt::to_string(value);
  // Goes from right to left so that inserted separators don't shift the positions still to come.
  // The bound is 1 for negative numbers, which keeps a separator from following the minus: -123456
  // becomes "-123 456".
  for (int end = int(text.size()) - groupBy; end > (value < 0); end -= groupBy)
    text.insert(size_t(end), separator);
  return text;
}
std::string StringUtils::FormatLongNumberThousands(int64_t value, std::string_view separator) {
  return FormatNumber(value, 3, separator);
}

std::string StringUtils::ToDollarPrice(int price) {
  return "$" + Locale::CurrentCulture().Format(int64_t(price));
}
std::string StringUtils::ToDollarPrice(float price) {
  // Seven significant digits hide the noise of widening a float, where 1.99 turns into about
  // 1.99000001.
  return "$" + Locale::CurrentCulture().Format(double(price), "G7");
}
std::string StringUtils::ToVkPrice(int64_t price) {
  return LocaleExtension::GetText(Locale::CurrentLocale(), "vk_currency", price);
}

std::string StringUtils::NormalizeLineBreaks(std::string_view text) {
  std::string normalized;
  for (size_t i = 0; i < text.size(); ++i) {
    const bool isBreak = text[i] == '\r' || text[i] == '\n';
    // Skips the "\n" of a pair, so that "\r\n" counts as one break. The flag above is taken first
    // because i moves here.
    if (text[i] == '\r' && text.substr(i + 1).starts_with('\n')) ++i;
    if (isBreak)
      normalized.append("\r\n");
    else
      normalized.append(1, text[i]);
  }
  return normalized;
}

std::string StringUtils::Reverse(std::string_view text) {
  std::string reversed;
  // ICU keeps surrogate pairs in order, so characters beyond the basic plane survive the reversal.
  return icu::UnicodeString::fromUTF8(text).reverse().toUTF8String(reversed);
}

std::string StringUtils::ExtractNumbersChars(std::string_view text) {
  std::string numbers;
  for (int32_t i = 0, start = 0; i < int32_t(text.size()); start = i) {
    UChar32 letter;
    U8_NEXT(text.data(), i, int32_t(text.size()), letter);
    // The letter is negative for malformed UTF-8, which is dropped. The mask takes in every kind
    // of Unicode number, not only 0 to 9.
    const bool isNumber = letter >= 0 && (U_GET_GC_MASK(letter) & U_GC_N_MASK);
    const std::string_view bytes = text.substr(size_t(start), size_t(i - start));
    if (isNumber || NUMBER_ADDITIONAL_CHARS.contains(bytes)) numbers += bytes;
  }
  // Separators are left only between numbers: "Price: 1,250.50 $" gives "1,250.50". If there is no
  // number, npos + 1 wraps to 0 and everything is erased.
  numbers.erase(numbers.find_last_not_of(NUMBER_ADDITIONAL_CHARS) + 1);
  return numbers.erase(0, numbers.find_first_not_of(NUMBER_ADDITIONAL_CHARS));
}

std::string StringUtils::GetCommonStartPartOfAll(const std::vector<std::string>& texts) {
  if (texts.empty()) return "";
  // Stays a view of the first text and only gets shorter, so its length is also an offset into
  // that text.
  std::string_view common = texts.front();
  for (const std::string& text : texts)
    common = common.substr(0, size_t(std::ranges::mismatch(common, text).in1 - common.begin()));
  // Texts may differ inside a character: "я" and "ю" share their first byte, so the length of 1
  // falls back to 0.
  size_t length = common.size();  // whole characters only
  while (length < texts.front().size() && U8_IS_TRAIL(texts.front()[length])) --length;
  return texts.front().substr(0, length);
}

std::string StringUtils::FirstLetterToUpper(std::string_view text) {
  // Takes in the trail bytes as well, so that a letter such as "я" reaches ToUpper whole.
  size_t length = std::min<size_t>(text.size(), 1);
  while (length < text.size() && U8_IS_TRAIL(text[length])) ++length;
  return Locale::CurrentCulture().ToUpper(text.substr(0, length)).append(text.substr(length));
}

std::string StringUtils::AddSlashes(std::string_view text) {
  std::string escaped;
  for (const char letter : text) {
    if (letter == '\\' || letter == '"') escaped += '\\';
    escaped += letter;
  }
  return escaped;
}

std::string StringUtils::NormalizeSlashes(std::string_view text, bool deleteEndSlash) {
  std::string normalized(text);
  std::ranges::replace(normalized, '\\', '/');
  // Runs after the replacement, so a closing backslash counts too. Only one slash is removed:
  // "a//" becomes "a/".
  if (deleteEndSlash && normalized.ends_with('/')) normalized.pop_back();
  return normalized;
}

std::string_view StringUtils::Trim(std::string_view text, std::string_view characters) {
  // A text made up of these characters alone ends up empty. The result points into the caller's
  // text, which must outlive it.
  text.remove_prefix(std::min(text.find_first_not_of(characters), text.size()));
  return text.substr(0, text.find_last_not_of(characters) + 1);
}

std::string StringUtils::TrimLastCharacter(std::string_view text) {
  // For "wow!!!" this is "!", and the loop leaves "wow". An empty text needs the check for an
  // empty last character, since every text ends with an empty one and the loop wouldn't stop.
  const std::string_view last = text.substr(StartOfLastCharacter(text));
  while (!last.empty() && text.ends_with(last)) text.remove_suffix(last.size());
  return std::string(text);
}

}  // namespace framework

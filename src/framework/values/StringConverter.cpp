/*
 * Turns numbers, flags, times, durations, identifiers and vectors into texts and back. Numbers go
 * through Read, which wants the whole trimmed text used up, while dates and durations are taken
 * apart from front to back by a Scanner. A malformed text mostly ends in Refuse as a FormatError,
 * and a number beyond its type in an OverflowError. The Try functions report both through their
 * result or a fallback instead.
 */
#include "StringConverter.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>
#include <span>

#include "Errors.h"
#include "framework/texts/StringUtils.h"

namespace framework::StringConverter {

using StringUtils::Trim;

[[noreturn]] static void Refuse(std::string_view text) {
  throw FormatError(fmt::format("Input text was not in a correct format: '{}'", text));
}

template <class Number>
static std::errc Read(std::string_view text, Number& number) {
  text = Trim(text);
  // from_chars knows no plus sign, so it is dropped here; "+-5" keeps it and is therefore refused.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  const char* const end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  // Characters left over make the text malformed even after a good number, as in "12a". For an
  // empty text stop equals end, and error itself says invalid_argument.
  return stop == end ? error : std::errc::invalid_argument;
}

template <class Number>
static Number ReadOrThrow(std::string_view text) {
  Number number{};
  const std::errc error = Read(text, number);
  if (error == std::errc::result_out_of_range)
    throw OverflowError(fmt::format("Value was too large or too small: '{}'", text));
  if (error != std::errc()) Refuse(text);
  return number;
}

template <class Number>
static Number ReadReal(std::string_view text) {
  std::string plain(text);
  // Commas go wherever they stand: "1,234.5" reads as 1234.5 and "1,2" as 12.
  std::erase(plain, ',');  // of thousands
  const auto number = ReadOrThrow<Number>(plain);
  // from_chars also accepts "inf" and "nan", which are refused here.
  if (!std::isfinite(number)) Refuse(text);
  return number;
}

// The sum turns a negative zero into a plain one.
std::string ToString(float value) { return fmt::format("{:.7G}", value + 0.0f); }
// Fifteen digits hide binary noise, so 0.1 + 0.2 gives "0.3"; in return, a double may come back
// slightly changed.
std::string ToString(double value) { return fmt::format("{:.15G}", value + 0.0); }
std::string ToString(int32_t value) { return fmt::to_string(value); }
std::string ToString(int64_t value) { return fmt::to_string(value); }
std::string ToString(bool value) { return value ? "True" : "False"; }

int32_t ToInt32(std::string_view text) { return ReadOrThrow<int32_t>(text); }
int64_t ToInt64(std::string_view text) { return ReadOrThrow<int64_t>(text); }
float ToFloat(std::string_view text) { return ReadReal<float>(text); }
double ToDouble(std::string_view text) { return ReadReal<double>(text); }

static std::optional<bool> ReadBoolean(std::string_view text) {
  const std::string_view word = Trim(text);
  if (EnumUtils::EqualsIgnoringCase(word, "true")) return true;
  if (EnumUtils::EqualsIgnoringCase(word, "false")) return false;
  return {};
}

bool ToBoolean(std::string_view text) {
  if (const auto value = ReadBoolean(text)) return *value;
  Refuse(text);
}

// The fallback also covers numbers beyond 32 bits.
int32_t TryToInt32(std::string_view text, int32_t fallback) {
  int32_t number = 0;
  return Read(text, number) == std::errc() ? number : fallback;
}
// After a failure number must not be used: "12a" returns false but leaves 12 in it.
bool TryToInt64(std::string_view text, int64_t& number) { return Read(text, number) == std::errc(); }
bool TryToBoolean(std::string_view text, bool fallback) { return ReadBoolean(text).value_or(fallback); }

// True for digits with at most one sign in front: "-12" passes, "1.5" doesn't.
bool IsFloat(std::string_view text) {
  text = Trim(text);
  if (text.starts_with('+') || text.starts_with('-')) text.remove_prefix(1);
  return !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

namespace {

// Takes a text apart from its front.
class Scanner {
 public:
  // _rest shrinks as parts are taken, while _whole stays complete for the error message. Both are
  // views, so the text must outlive the scanner.
  explicit Scanner(std::string_view text) : _whole(text), _rest(text) {}

  bool Skip(char expected) {
    if (!_rest.starts_with(expected)) return false;
    _rest.remove_prefix(1);
    return true;
  }
  void Expect(char expected) {
    if (!Skip(expected)) Refuse(_whole);
  }
  std::string_view Digits() {
    // When digits run to the end, the search gives npos and substr takes all that is left.
    const std::string_view digits = _rest.substr(0, _rest.find_first_not_of("0123456789"));
    _rest.remove_prefix(digits.size());
    return digits;
  }
  // The count must match exactly, so "7" is refused where two digits are due.
  int Number(size_t digits) {
    const std::string_view text = Digits();
    if (text.size() != digits) Refuse(_whole);
    return ToInt32(text);
  }
  // Digits after a point, as a part of a second.
  TimeSpan Fraction() {
    std::string digits(Digits());
    if (digits.empty()) Refuse(_whole);
    // A TimeSpan counts ten-millionths of a second, so the digits are filled up or cut to seven:
    // "5" becomes 5000000 and an eighth digit is dropped.
    digits.resize(7, '0');
    return TimeSpan(ToInt64(digits));
  }
  void ExpectEnd() {
    if (!_rest.empty()) Refuse(_whole);
  }
  bool IsAtEnd() const { return _rest.empty(); }
  [[noreturn]] void Fail() { Refuse(_whole); }

 private:
  std::string_view _whole;
  std::string_view _rest;
};

}  // namespace

static std::string Sortable(std::chrono::local_time<TimeSpan> time) {
  // Rounding down rather than towards zero puts times before 1970 on their own day, with a clock
  // time that isn't negative.
  const auto day = std::chrono::floor<std::chrono::days>(time);
  const std::chrono::year_month_day date(day);
  const std::chrono::hh_mm_ss clock(time - day);
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()),
                     unsigned(date.day()), clock.hours().count(), clock.minutes().count(),
                     clock.seconds().count());
}

// Stops after the seconds and leaves the rest in the scanner, where the caller decides whether a
// fraction or zone may follow.
static std::chrono::local_time<TimeSpan> ScanSortable(Scanner& text) {
  const std::chrono::year year(text.Number(4));
  text.Expect('-');
  const std::chrono::month month(unsigned(text.Number(2)));
  text.Expect('-');
  const std::chrono::year_month_day date(year, month, std::chrono::day(unsigned(text.Number(2))));
  text.Expect('T');
  const int hour = text.Number(2);
  text.Expect(':');
  const int minute = text.Number(2);
  text.Expect(':');
  const int second = text.Number(2);
  // The parts have the right length by now; this refuses what has no place in the calendar or on
  // the clock, such as 30 February or 24:00.
  if (!date.ok() || hour > 23 || minute > 59 || second > 59) text.Fail();
  return std::chrono::local_days(date) + std::chrono::hours(hour) + std::chrono::minutes(minute) +
         std::chrono::seconds(second);
}

// Fraction and zone are left out; ServerDateToString writes them.
std::string ToString(const DateTime& value) { return Sortable(value.time); }

DateTime ToDateTime(std::string_view text) {
  Scanner scanner(text);
  const DateTime value{ScanSortable(scanner)};
  scanner.ExpectEnd();
  return value;
}

static std::string ZoneOf(const DateTime& value) {
  if (value.kind == DateTime::Kind::Unspecified) return "";
  if (value.kind == DateTime::Kind::Utc) return "Z";
  const auto minutes = std::chrono::duration_cast<std::chrono::minutes>(value.OffsetFromUtc()).count();
  // The sign is split off before dividing, so -90 minutes gives "-01:30".
  return fmt::format("{}{:02}:{:02}", minutes < 0 ? '-' : '+', std::abs(minutes) / 60,
                     std::abs(minutes) % 60);
}

std::string ServerDateToString(const DateTime& value) {
  // Rounding down keeps the fraction between 0 and 9999999 before 1970 too, so it fits the seven
  // digits.
  const auto fraction = value.time - std::chrono::floor<std::chrono::seconds>(value.time);
  return fmt::format("{}.{:07}{}", Sortable(value.time), fraction.count(), ZoneOf(value));
}

DateTime ServerDateFromString(std::string_view text) {
  Scanner scanner(text);
  auto time = ScanSortable(scanner);
  if (scanner.Skip('.')) time += scanner.Fraction();
  // Without a zone the time is returned as it stands, with no conversion.
  if (scanner.IsAtEnd()) return {time};

  std::chrono::minutes offset{0};
  if (!scanner.Skip('Z')) {
    const bool west = scanner.Skip('-');
    if (!west) scanner.Expect('+');
    offset = std::chrono::hours(scanner.Number(2));
    scanner.Expect(':');
    offset += std::chrono::minutes(scanner.Number(2));
    if (west) offset = -offset;
  }
  scanner.ExpectEnd();
  // Subtracting the offset gives UTC: 12:00 at +02:00 is 10:00, and west of it the offset is
  // negative and adds. The result is then turned into local time.
  return DateTime{time - offset, DateTime::Kind::Utc}.ToLocalTime();
}

// Leaves out units that are zero: 90061.5 seconds become "P1DT1H1M1.5S".
std::string ToString(TimeSpan value) {
  if (value == TimeSpan(0)) return "PT0S";
  const bool negative = value < TimeSpan(0);
  // Negated as an unsigned number, since the lowest count has no positive counterpart in int64_t.
  const uint64_t ticks = negative ? -uint64_t(value.count()) : uint64_t(value.count());
  const uint64_t seconds = ticks / TimeSpan::period::den;
  std::string text = negative ? "-P" : "P";
  if (const auto days = seconds / 86400) text += fmt::format("{}D", days);
  // Whole days end without a "T", which has to be followed by a unit.
  if (ticks % (86400 * TimeSpan::period::den) == 0) return text;

  text += 'T';
  if (const auto hours = seconds / 3600 % 24) text += fmt::format("{}H", hours);
  if (const auto minutes = seconds / 60 % 60) text += fmt::format("{}M", minutes);
  std::string rest = fmt::format("{}.{:07}", seconds % 60, ticks % TimeSpan::period::den);
  // The point stops the trimming from eating into whole seconds: "30.0000000" becomes "30." and
  // then "30".
  rest.erase(rest.find_last_not_of('0') + 1);
  if (rest.ends_with('.')) rest.pop_back();
  return rest == "0" ? text : text + rest + "S";
}

// Units may be missing but must keep their order, each at most once; a single minus in front
// applies to the whole duration.
TimeSpan ToTimeSpan(std::string_view text) {
  Scanner scanner(Trim(text));
  const bool negative = scanner.Skip('-');
  scanner.Expect('P');

  struct Unit {
    char letter;
    int64_t seconds;
  };
  // A year counts as 365 days and a month as 30. The tables are separate because "M" means months
  // before the "T" and minutes after it.
  static constexpr Unit dateUnits[] = {{'Y', 365 * 86400}, {'M', 30 * 86400}, {'D', 86400}};
  static constexpr Unit timeUnits[] = {{'H', 3600}, {'M', 60}, {'S', 1}};

  double bound = 0;  // finds what doesn't fit without leaving the range itself
  TimeSpan sum{0};
  bool some = false;
  const auto add = [&](std::span<const Unit> units) {
    // next moves only forward through the units, so in "P1D2Y" the years are left unread and
    // ExpectEnd refuses them.
    for (size_t next = 0; !scanner.IsAtEnd() && next < units.size();) {
      const std::string_view digits = scanner.Digits();
      // Something other than a digit, such as the "T", is left for the code after the loop.
      if (digits.empty()) return;
      const int64_t count = ToInt64(digits);
      const TimeSpan fraction = scanner.Skip('.') ? scanner.Fraction() : TimeSpan(0);
      while (next < units.size() && !scanner.Skip(units[next].letter)) ++next;
      // Only seconds may have a fraction: "PT1.5H" fails, though "PT1.0H" passes because its
      // fraction is zero.
      if (next == units.size() || (fraction.count() && units[next].letter != 'S')) scanner.Fail();
      bound += double(count) * double(units[next].seconds);
      // Must come before the multiplication below. 64 bits of ticks reach about 9.2e11 seconds, so
      // what passes this limit can't overflow there.
      if (bound > 9e11) throw OverflowError(fmt::format("Duration is too long: '{}'", text));
      sum += std::chrono::seconds(count * units[next].seconds) + fraction;
      ++next;
      some = true;
    }
  };
  add(dateUnits);
  if (scanner.Skip('T')) {
    // A "T" needs a unit of its own after it, so "P1DT" is refused just as "P" is.
    some = false;
    add(timeUnits);
  }
  scanner.ExpectEnd();
  if (!some) scanner.Fail();
  return negative ? -sum : sum;
}

std::string ToString(const Guid& value) {
  std::string text;
  for (size_t i = 0; i < value.bytes.size(); ++i) {
    // Gives groups of 8, 4, 4, 4 and 12 digits.
    if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
    text += fmt::format("{:02x}", value.bytes[i]);
  }
  return text;
}

Guid ToGuid(std::string_view text) {
  std::string_view inner = Trim(text);
  if ((inner.starts_with('{') && inner.ends_with('}')) || (inner.starts_with('(') && inner.ends_with(')')))
    inner = inner.substr(1, inner.size() - 2);
  std::string digits(inner);
  // Hyphens are erased from the back, so the places further ahead still hold. If one isn't in its
  // place, more than 32 characters remain and the text is refused.
  if (digits.size() == 36)
    for (const size_t hyphen : {23u, 18u, 13u, 8u})
      if (digits[hyphen] == '-') digits.erase(hyphen, 1);
  if (digits.size() != 32) Refuse(text);
  Guid value;
  for (size_t i = 0; i < value.bytes.size(); ++i) {
    const char* const first = &digits[i * 2];
    // The end is compared because from_chars reports success for "1g" after reading just the 1.
    if (std::from_chars(first, first + 2, value.bytes[i], 16).ptr != first + 2) Refuse(text);
  }
  return value;
}

std::string ToString(const engine::Vector2& value) { return ToString(value.x) + "," + ToString(value.y); }
std::string ToString(const engine::Vector3& value) {
  return ToString(value.Flat()) + "," + ToString(value.z);
}

template <size_t count>
static std::array<float, count> ReadFloats(std::string_view text, const char* error) {
  std::array<float, count> numbers{};
  // Counted first, since the loop below would silently ignore a third number given for a Vector2.
  if (std::ranges::count(text, ',') != count - 1) throw ArgumentError(error, "value");
  for (float& number : numbers) {
    // No comma follows the last number; both limits then stop at the end of the text.
    const size_t end = std::min(text.find(','), text.size());
    number = ToFloat(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return numbers;
}
engine::Vector2 ToVector2(std::string_view text) {
  const auto [x, y] = ReadFloats<2>(text, "Bad Vector2 representation.");
  return {x, y};
}
engine::Vector3 ToVector3(std::string_view text) {
  const auto [x, y, z] = ReadFloats<3>(text, "Bad Vector3 representation.");
  return {x, y, z};
}

}  // namespace framework::StringConverter

/*
 * Writes numbers, dates and changes of case by the rules of a locale, using ICU. A Culture is made
 * once per locale and world and is then reused. For a number, the format text is read into Digits,
 * either as a letter with a count or as a pattern of places; FormatterFor turns these into an ICU
 * formatter and keeps it under that text, and Finish converts the result to UTF-8. Formats that
 * can't be read end in a FormatError.
 */
#include "Culture.h"

#include <fmt/format.h>
#include <unicode/bytestream.h>
#include <unicode/casemap.h>
#include <unicode/datefmt.h>
#include <unicode/numberformatter.h>

#include <cmath>

#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/values/DateTime.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

namespace number = icu::number;

struct Culture::Formatter {
  number::LocalizedNumberFormatter number;
};

// A map keeps its elements in place as others are added, so the references that Named returns stay
// valid while the world lives.
static const engine::PerWorld<std::map<std::string, Culture, std::less<>>> cultures;

const Culture& Culture::Named(std::string_view locale) {
  const auto found = cultures->find(locale);
  return found != cultures->end() ? found->second
                                  : cultures->try_emplace(std::string(locale), locale).first->second;
}
// Looked up anew at each call, so a changed device locale takes effect with the next one.
const Culture& Culture::Current() { return Named(engine::Device::Facts().locale); }

Culture::Culture(std::string_view locale) : _locale(locale) {}
// Defined here because Formatter is a complete type only in this file.
Culture::~Culture() = default;

namespace {

struct Digits {
  int integer = 1;  // at least
  number::Precision fraction = number::Precision::integer();
  bool grouped = false;
};

[[noreturn]] void Refuse(std::string_view format) {
  throw FormatError("Format specifier was invalid: " + std::string(format));
}

// "N2": a letter and how many digits.
Digits ReadStandard(std::string_view format) {
  constexpr int most = 99;
  // The count is -1 both when no digits follow the letter and when they can't be read; the next
  // line tells the two apart by the length. "N" passes and gets 2 decimals, "Nx" and "N100" are
  // refused.
  const int count = format.size() > 1 ? StringConverter::TryToInt32(format.substr(1), -1) : -1;
  if ((count < 0 && format.size() > 1) || count > most) Refuse(format);
  const auto fraction = number::Precision::fixedFraction(count < 0 ? 2 : count);
  switch (format.front()) {
    case 'N':
    case 'n':
      return {.fraction = fraction, .grouped = true};
    case 'F':
    case 'f':
      return {.fraction = fraction};
    case 'D':
    case 'd':
      // A least number of digits: 7 as "D3" becomes 007. The default precision also rounds away
      // any fraction.
      return {.integer = std::max(count, 1)};
    case 'G':
    case 'g':
      // Counts significant digits, not decimals, and adds no zeros at the end. "G0" means the same
      // as "G".
      return {.fraction = number::Precision::maxSignificantDigits(count < 1 ? 15 : count)};
    default:
      Refuse(format);
  }
}

// "#,0.0#": each place for a digit; a 0 is always filled.
Digits ReadPattern(std::string_view format) {
  // Other characters are refused, and so is a pattern without any place for a digit.
  if (format.find_first_not_of("#0,.") != format.npos || format.find_first_of("#0") == format.npos)
    Refuse(format);
  const size_t point = std::min(format.find('.'), format.size());
  const std::string_view integer = format.substr(0, point);
  // Without a point the position is already the end; the limit keeps substr from throwing and
  // leaves an empty fraction.
  const std::string_view fraction = format.substr(std::min(point + 1, format.size()));
  if (integer.ends_with(',') || fraction.find_first_of(",.") != fraction.npos) Refuse(format);
  const size_t firstZero = std::min(integer.find('0'), integer.size());
  // "#,##0.0#" gives 1 integer digit, counted from the first 0 on, and 1 to 2 decimals, grouped.
  // If the fraction has no 0, rfind returns npos, and adding 1 wraps to a minimum of 0.
  return {.integer = int(std::ranges::count_if(integer.substr(firstZero), [](char c) { return c != ','; })),
          .fraction = number::Precision::minMaxFraction(int(fraction.rfind('0') + 1), int(fraction.size())),
          .grouped = integer.contains(',')};
}

std::string Finish(const number::FormattedNumber& formatted, UErrorCode error) {
  std::string text;
  formatted.toString(error).toUTF8String(text);
  // ICU calls do nothing once the error is set, so this one check covers both the formatting and
  // the conversion to text.
  if (U_FAILURE(error)) throw FormatError(std::string("Number can't be written: ") + u_errorName(error));
  return text;
}

}  // namespace

const Culture::Formatter& Culture::FormatterFor(std::string_view format) const {
  if (const auto found = _formatters.find(format); found != _formatters.end()) return found->second;
  // The cast matters: isalpha is undefined for a negative char, which a byte of UTF-8 text can be.
  const bool isStandard = !format.empty() && std::isalpha(uint8_t(format.front()));
  const Digits digits = format.empty() ? ReadStandard("G")
                        : isStandard   ? ReadStandard(format)
                                       : ReadPattern(format);
  // Grouping is applied even in locales that usually leave four digits together. Ties round away
  // from zero, so 2.5 as "F0" becomes 3, where ICU by default would round to the even 2.
  const auto formatter = number::NumberFormatter::withLocale(icu::Locale(_locale.c_str()))
                             .grouping(digits.grouped ? UNUM_GROUPING_ON_ALIGNED : UNUM_GROUPING_OFF)
                             .integerWidth(number::IntegerWidth::zeroFillTo(digits.integer))
                             .precision(digits.fraction)
                             .roundingMode(UNUM_ROUND_HALFUP)
                             .sign(UNUM_SIGN_NEGATIVE);  // no minus before a zero
  // Only formats that were read without an error get here, so a bad one throws again each time.
  return _formatters.try_emplace(std::string(format), formatter).first->second;
}

std::string Culture::Format(int64_t value, std::string_view format) const {
  UErrorCode error = U_ZERO_ERROR;
  // The default is "D" and not "G", since 15 significant digits would round the longest integers.
  return Finish(FormatterFor(format.empty() ? "D" : format).number.formatInt(value, error), error);
}

// A float of 0.1 reaches this as 0.100000001490116.
static double WithoutNoiseOfFloats(double value) {
  const auto narrow = float(value);
  // A value that survives the trip through float may have been one. Whole numbers are left alone,
  // because their shortest float text can differ from them: 123456792 would turn into 123456790.
  const bool mayBeFloat = double(narrow) == value && value != std::trunc(value);
  // The shortest text that identifies the float is "0.1", and reading it as a double drops the
  // digits behind. The double 0.1 isn't exactly a float, so it passes unchanged.
  return mayBeFloat ? StringConverter::ToDouble(fmt::to_string(narrow)) : value;
}

std::string Culture::Format(double value, std::string_view format) const {
  UErrorCode error = U_ZERO_ERROR;
  const double shown = WithoutNoiseOfFloats(value);
  return Finish(FormatterFor(format).number.formatDouble(shown, error), error);
}

std::string Culture::Format(const DateTime& time, std::string_view fields) const {
  UErrorCode error = U_ZERO_ERROR;
  // The text names only the fields wanted, such as "yMMMd"; their order and the separators come
  // from the locale.
  const std::unique_ptr<icu::DateFormat> format(icu::DateFormat::createInstanceForSkeleton(
      icu::UnicodeString::fromUTF8(fields), icu::Locale(_locale.c_str()), error));
  // Must come before the first use of the format, which is null after a failure.
  if (U_FAILURE(error)) throw FormatError("Date can't be written: " + std::string(fields));
  format->setTimeZone(*icu::TimeZone::getGMT());  // the time is that of the clock already
  icu::UnicodeString shown;
  std::string text;
  // ICU takes dates as milliseconds since 1970 in a double.
  const auto sinceEpoch = std::chrono::duration<double, std::milli>(time.time.time_since_epoch());
  return format->format(sinceEpoch.count(), shown).toUTF8String(text);
}

using CaseChange = void (*)(const char* locale, uint32_t options, icu::StringPiece text, icu::ByteSink& sink,
                            icu::Edits* edits, UErrorCode& error);

static std::string ChangeCase(CaseChange change, const std::string& locale, std::string_view text) {
  std::string changed;
  icu::StringByteSink<std::string> sink(&changed);
  UErrorCode error = U_ZERO_ERROR;
  // The locale matters here: in Turkish a small i becomes a capital with a dot. The length can
  // change too, as ß becomes SS, hence a sink that grows.
  change(locale.c_str(), 0, icu::StringPiece(text), sink, nullptr, error);
  return changed;
}
std::string Culture::ToUpper(std::string_view text) const {
  return ChangeCase(icu::CaseMap::utf8ToUpper, _locale, text);
}
std::string Culture::ToLower(std::string_view text) const {
  return ChangeCase(icu::CaseMap::utf8ToLower, _locale, text);
}

}  // namespace framework

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace framework {

struct DateTime;

// How people of one language write numbers and dates, and its capital letters.
class Culture {
 public:
  // By a locale's name: "ru" or "en_US". The culture lives as long as the game runs.
  static const Culture& Named(std::string_view locale);
  // Of the device; the game's own language may be another one.
  static const Culture& Current();

  explicit Culture(std::string_view locale);
  ~Culture();

  // A format is a letter with a number of digits, such as "N0" (with groups), "F2" (without) and "D3"
  // (filled up with zeros), or a pattern such as "#,#" and "0.##". Halves are rounded away from zero.
  std::string Format(int64_t value, std::string_view format = "") const;
  std::string Format(double value, std::string_view format = "") const;
  // What a calendar and a clock show, in the language's words and order: "MMMM d" is June 5 or 5 июня,
  // "HH:mm" is 17:30 and "h a" 5 PM.
  std::string Format(const DateTime& time, std::string_view fields) const;

  std::string ToUpper(std::string_view text) const;
  std::string ToLower(std::string_view text) const;

 private:
  struct Formatter;
  const Formatter& FormatterFor(std::string_view format) const;

  std::string _locale;
  mutable std::map<std::string, Formatter, std::less<>> _formatters;  // made at their first use
};

}  // namespace framework

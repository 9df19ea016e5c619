#pragma once

#include <chrono>
#include <string>

namespace engine {

// The player's calendar and clock. Sums with dates are those of std::chrono:
//
//   const auto today = std::chrono::floor<std::chrono::days>(LocalTime::Now());
//   const auto nextSunday = today + (std::chrono::Sunday - std::chrono::weekday(today));
//   const auto reminder = LocalTime::ToUtc(nextSunday + std::chrono::hours(20));
class LocalTime {
 public:
  using Moment = std::chrono::local_time<std::chrono::microseconds>;

  static Moment Now();
  static Moment FromUtc(double secondsSince1970);
  static double ToUtc(Moment moment);
  // A date as the device writes it: "12/31/26", "31.12.2026".
  static std::string ShortDate(Moment moment);
  // In the words of a language, "en" or "ru": "MMMM d, ha" gives "August 5, 2PM". ICU tells all letters.
  static std::string Format(Moment moment, const std::string& pattern, const std::string& language);

  // "Europe/Riga"; an unknown zone is an error. Without this call the device's own zone holds.
  static void SetZone(const std::string& name);
};

}  // namespace engine

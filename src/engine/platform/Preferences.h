#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Small values by name that outlive the run: settings, and what the player has seen. Saved when the app is
// paused or quits; Save does it at once.
class Preferences {
 public:
  static bool Has(std::string_view key);
  // The fallback stands in for a value that is missing or isn't a number.
  static std::string GetText(std::string_view key, std::string_view fallback = "");
  static int64_t GetInteger(std::string_view key, int64_t fallback = 0);
  static double GetFloat(std::string_view key, double fallback = 0);

  static void SetText(std::string_view key, std::string_view value);
  static void SetInteger(std::string_view key, int64_t value);
  static void SetFloat(std::string_view key, double value);
  static void Delete(std::string_view key);
  static void DeleteAll();
  static bool Save();  // false while the disk takes nothing
  // What is set from here on ends with the run, as in one whose events are made up.
  static void StopSaving();
};

}  // namespace engine

/*
 * Finds texts in a loaded language, fills their places and turns codes into emoji, and writes
 * numbers through that language's culture. The overload for a single value wraps it as a parameter
 * and goes the same way as the others. A missing text or parameter shows as a mark in the result.
 */
#include "LocaleExtension.h"

#include <algorithm>

#include "Emoji.h"
#include "StringUtils.h"
#include "Wildcard.h"
#include "engine/World.h"

namespace framework {

// Returns the text as it is stored: places stay unfilled and codes stay codes.
std::string LocaleExtension::GetText(const ILocale& locale, std::string_view key) {
  return locale.GetText(key, key);
}

std::string LocaleExtension::GetText(const ILocale& locale, std::string_view key,
                                     const StringTemplate::Parameters& parameters) {
  const std::string* text = locale.FindText(key);
  if (!text) return "(-)" + std::string(key);
  // Without parameters the places stay as written, rather than being checked and marked with
  // "(!)".
  if (parameters.empty()) return Emoji::Process(*text);
  const StringTemplate filled(*text);
  if (!filled.IsValid(parameters)) return "(!)" + *text;
  // Codes are replaced after the filling, so those within parameter values become emoji too.
  return Emoji::Process(filled.ToString(parameters, locale.GetCulture()));
}
std::string LocaleExtension::GetText(const ILocale& locale, std::string_view key, int64_t value,
                                     const std::string& pluralKey) {
  return GetText(locale, key, {{pluralKey, value}});
}

bool LocaleExtension::GetRandomText(const ILocale& locale, const std::vector<std::string>& keyPatterns,
                                    std::string& text) {
  std::vector<std::string_view> candidates;
  // A key that matches two patterns is listed twice, which doubles its chance.
  for (const std::string& pattern : keyPatterns)
    std::ranges::copy_if(locale.Keys(), std::back_inserter(candidates), Wildcard::IsMatch(pattern));
  text = "";
  if (candidates.empty()) return false;
  text =
      GetText(locale, candidates[size_t(engine::World::Current().random.Range(0, int(candidates.size())))]);
  return true;
}
bool LocaleExtension::Contains(const ILocale& locale, std::string_view key) { return locale.FindText(key); }

std::string LocaleExtension::GetNumberToText(const ILocale& locale, int64_t value) {
  return locale.GetCulture().Format(value, "#,#");
}
std::string LocaleExtension::GetNumberToTextWithLetters(const ILocale& locale, int64_t value,
                                                        int numbersAfterDot) {
  return StringUtils::ToShortNumberString(double(value), locale.GetCulture(), numbersAfterDot);
}

}  // namespace framework

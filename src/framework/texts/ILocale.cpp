/*
 * Copies the texts of one language out of a provider into its own map and answers lookups from
 * that copy. Empty texts are left out, so a lookup can't tell them from absent ones.
 */
#include "ILocale.h"

#include <algorithm>

#include "framework/log/Log.h"

namespace framework {

ILocale::ILocale(const ILocaleProvider& provider, std::string_view locale) : locale(locale) {
  const auto& locales = provider.Locales();
  if (std::ranges::count(locales, this->locale) == 0) {
    Log::Warning("Locale not found: {}", locale);
    // With no languages at all the id stays empty, and the object is left without culture and
    // texts.
    this->locale = locales.empty() ? "" : locales.front();
  }
  if (!*this) return;
  _culture = &provider.GetCulture(this->locale);
  for (const std::string& key : provider.Keys())
    if (const std::string* text = provider.GetText(this->locale, key); text && !text->empty())
      _texts.emplace(key, *text);
}

const std::string* ILocale::FindText(std::string_view key) const {
  const auto found = _texts.find(key);
  return found == _texts.end() ? nullptr : &found->second;
}
std::string ILocale::GetText(std::string_view key, std::string_view defaultText) const {
  const std::string* text = FindText(key);
  return text ? *text : std::string(defaultText);
}

}  // namespace framework

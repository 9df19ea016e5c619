#pragma once

#include <map>
#include <ranges>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Culture.h"

namespace framework {

// Where the texts of all languages come from.
class ILocaleProvider {
 public:
  virtual ~ILocaleProvider() = default;
  virtual const std::vector<std::string>& Locales() const = 0;
  virtual const std::set<std::string>& Keys() const = 0;
  virtual const Culture& GetCulture(std::string_view locale) const = 0;
  // None when there is no such text; a text may be empty.
  virtual const std::string* GetText(std::string_view locale, std::string_view key) const = 0;
};

// Which language the player wants.
class ILocaleSettings {
 public:
  virtual ~ILocaleSettings() = default;
  virtual std::string CurrentLocale() const = 0;
  virtual void SetCurrentLocale(const std::string& locale) = 0;
  virtual std::string DeviceLocale() const = 0;
};

// One loaded language. A locale keeps its texts, whatever becomes of their provider.
class ILocale {
 public:
  ILocale() = default;  // no language: no id, no texts, and numbers as the device writes them
  // The provider's first language takes the place of one that it lacks.
  ILocale(const ILocaleProvider& provider, std::string_view locale);

  explicit operator bool() const { return !locale.empty(); }
  const Culture& GetCulture() const { return _culture ? *_culture : Culture::Current(); }
  // None when the text is absent or empty.
  const std::string* FindText(std::string_view key) const;
  std::string GetText(std::string_view key, std::string_view defaultText) const;

  auto Keys() const { return std::views::keys(_texts); }

  std::string locale;  // "ru"

 private:
  const Culture* _culture = nullptr;
  std::map<std::string, std::string, std::less<>> _texts;
};

}  // namespace framework

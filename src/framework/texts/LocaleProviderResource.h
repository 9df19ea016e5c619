#pragma once

#include <map>
#include <memory>

#include "Locale.h"
#include "engine/Assets.h"
#include "engine/Describe.h"

namespace framework {

class LocaleProviderResource;

// The player's choice of a language, until the game ends.
class LocaleSettings : public engine::Object, public ILocaleSettings {
 public:
  explicit LocaleSettings(const LocaleProviderResource& resource) : _resource(resource) {}
  std::string CurrentLocale() const override;
  void SetCurrentLocale(const std::string& locale) override { _currentLocale = locale; }
  std::string DeviceLocale() const override;

 private:
  const LocaleProviderResource& _resource;
  std::string _currentLocale;  // the device's until it is set
};

// The texts of the app or of a bundle, from all its tables.
class LocaleProviderResource : public engine::Object, public ILocaleProvider {
 public:
  void Initialize() { Initialize(&GetLocaleSettings()); }
  void Initialize(engine::Ref<ILocaleSettings> settings);
  void Setup();  // reads the tables, once
  LocaleSettings& GetLocaleSettings();
  const ILocale& CurrentLocale() const { return Locale::CurrentLocale(); }

  // A device's language becomes one that the game has.
  const std::string& GetValidLanguage(const std::string& language) const;
  std::string GetValidLanguageCode(const std::string& language) const;

  const std::vector<std::string>& Locales() const override { return _locales; }
  const std::set<std::string>& Keys() const override { return _keys; }
  const Culture& GetCulture(std::string_view locale) const override { return Culture::Named(locale); }
  const std::string* GetText(std::string_view locale, std::string_view key) const override;

  struct LanguageCode {
    std::string language;  // "Russian"
    std::string code;      // "ru"
    DESCRIBE(LanguageCode, (), language, code)
  };
  struct LanguageSimilarity {
    std::string language;
    std::string similarTo;
    DESCRIBE(LanguageSimilarity, (), language, similarTo)
  };
  std::string defaultLanguage = "English";
  // Where several tables have a text, the first one counts. A pattern (Wildcard) names many, in the order of
  // their names.
  std::vector<std::string> csvFiles{"texts/*.csv"};
  std::vector<LanguageCode> languageCodes;
  std::vector<LanguageSimilarity> similarityOfLanguages;
  std::string bundle;  // where it and its tables lie; empty for the app
  DESCRIBE(LocaleProviderResource, (), defaultLanguage, csvFiles, languageCodes, similarityOfLanguages)

 private:
  using Texts = std::map<std::string, std::string, std::less<>>;
  void Read(const engine::Content& content, std::string_view path);

  bool _isSetUp = false;
  std::vector<std::string> _locales;
  std::set<std::string> _keys;
  std::map<std::string, Texts, std::less<>> _textsOfLocales;
  std::unique_ptr<LocaleSettings> _settings;
};

}  // namespace framework

/*
 * Gathers the texts of all tables into one map per language, and finds the code for a device's
 * language by way of the configured lists. Initialize reads the tables and then passes this object
 * to Locale, which asks it for languages, keys and texts. The settings made here refer back to it
 * for the device's language.
 */
#include "LocaleProviderResource.h"

#include <algorithm>

#include "LocaleFile.h"
#include "Wildcard.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER(LocaleProviderResource)
REGISTER_ASSET(LocaleProviderResource, [](engine::World& world, const std::string& name) {
  const auto made = engine::ReadSettings(world, typeid(LocaleProviderResource), name);
  // The part before a colon names the bundle: "shop:texts" gives "shop", and "texts" gives an
  // empty name.
  if (auto* resource = dynamic_cast<LocaleProviderResource*>(made.get()))
    resource->bundle = name.substr(0, name.find(':') == name.npos ? 0 : name.find(':'));
  return made;
})

std::string LocaleSettings::CurrentLocale() const {
  return _currentLocale.empty() ? DeviceLocale() : _currentLocale;
}
std::string LocaleSettings::DeviceLocale() const {
  return _resource.GetValidLanguageCode(engine::Device::LanguageName());
}

void LocaleProviderResource::Initialize(engine::Ref<ILocaleSettings> settings) {
  // Has to come first, since Locale picks from the list of languages that the tables fill.
  Setup();
  Locale::Initialize(this, std::move(settings));
}
LocaleSettings& LocaleProviderResource::GetLocaleSettings() {
  // Made once and kept, so the choice survives another Initialize.
  if (!_settings) _settings = std::make_unique<LocaleSettings>(*this);
  return *_settings;
}

void LocaleProviderResource::Setup() {
  if (std::exchange(_isSetUp, true)) return;
  const engine::Content* content = engine::World::Current().assets.Mounted(bundle);
  std::vector<std::string> paths = content ? content->Paths() : std::vector<std::string>();
  // Earlier tables win, so the order must not depend on how the content lists its paths.
  std::ranges::sort(paths);
  for (const std::string& pattern : csvFiles) {
    const Wildcard wildcard(pattern);
    const auto matches = [&](const std::string& path) { return wildcard.Match(path); };
    if (std::ranges::none_of(paths, matches)) Log::Error("Locale table not found: {}", pattern);
    // Without content there are no paths, so the null pointer is not dereferenced.
    for (const std::string& path : paths | std::views::filter(matches)) Read(*content, path);
  }
}

void LocaleProviderResource::Read(const engine::Content& content, std::string_view path) {
  const LocaleFile file(content.Read(path).value_or(""));
  for (const std::string& locale : file.locales)
    if (!locale.empty() && _textsOfLocales.try_emplace(locale).second) _locales.push_back(locale);
  for (const auto& [key, texts] : file.rows) {
    _keys.insert(key);
    // Surplus cells are ignored and missing ones add no text. An earlier text stays even if it is
    // empty.
    for (size_t i = 0; i < std::min(texts.size(), file.locales.size()); ++i)
      if (!file.locales[i].empty()) _textsOfLocales[file.locales[i]].try_emplace(key, texts[i]);
  }
}

const std::string* LocaleProviderResource::GetText(std::string_view locale, std::string_view key) const {
  const auto texts = _textsOfLocales.find(locale);
  if (texts == _textsOfLocales.end()) return nullptr;
  const auto text = texts->second.find(key);
  return text == texts->second.end() ? nullptr : &text->second;
}

const std::string& LocaleProviderResource::GetValidLanguage(const std::string& language) const {
  const auto similar = std::ranges::find(similarityOfLanguages, language, &LanguageSimilarity::language);
  // Similarity is followed for one step: the language found is not looked up in that list again.
  const std::string& known = similar == similarityOfLanguages.end() ? language : similar->similarTo;
  const bool hasCode =
      std::ranges::find(languageCodes, known, &LanguageCode::language) != languageCodes.end();
  // The result may be the argument itself, so the reference must not outlive it.
  return hasCode ? known : defaultLanguage;
}
std::string LocaleProviderResource::GetValidLanguageCode(const std::string& language) const {
  const std::string& valid = GetValidLanguage(language);
  const auto code = std::ranges::find(languageCodes, valid, &LanguageCode::language);
  if (code != languageCodes.end()) return code->code;
  // Reached when the default language itself has no code.
  Log::Error("Language code not found for {}", valid);
  return "en";
}

}  // namespace framework

#pragma once

#include "ILocale.h"
#include "engine/Event.h"
#include "engine/Ref.h"

namespace framework {

// The language that the game speaks.
class Locale {
 public:
  // Takes all texts from a provider, in the language of the settings or else of the device.
  static void Initialize(engine::Ref<ILocaleProvider> provider, engine::Ref<ILocaleSettings> settings);
  static std::string GetCurrentLocaleId(const ILocaleProvider& provider, const ILocaleSettings& settings);
  static void SwitchLocale(const std::string& locale);
  static engine::Event<>& OnLocaleSwitch();

  // Without texts until Initialize. At a switch the same object takes over the other language.
  static const ILocale& CurrentLocale();
  static const Culture& CurrentCulture() { return CurrentLocale().GetCulture(); }
  static std::string GetText(std::string_view key);  // the key itself when it has no text
};

}  // namespace framework

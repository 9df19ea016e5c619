/*
 * Registers two facts as services: the language of the device, which needs nothing else, and the
 * version of the game, which is parsed from the settings and so needs them first.
 */
#include "RunFacts.h"

#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "engine/platform/Device.h"

namespace app {

static const ServiceInitializer systemLanguageInitializer(ServiceProvider::systemLanguage, Needs(), [] {
  return std::make_shared<SystemLanguage>(engine::Device::LanguageName());
});

static const ServiceInitializer appVersionInitializer(
    ServiceProvider::appVersion, Needs(ServiceProvider::settings), [](engine::Ref<SettingsPrefab> settings) {
      return std::make_shared<AppVersion>(framework::Version::Parse(settings->GetBuildVersion()));
    });

}  // namespace app

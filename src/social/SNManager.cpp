#include "SNManager.h"

#include "engine/World.h"
#include "engine/content/Settings.h"
#include "framework/texts/Locale.h"
#include "framework/values/Errors.h"

namespace social {

using namespace app;

REGISTER_SETTINGS(SNManager)

const SNManager& SNManager::Current() {
  const auto settings = engine::World::Current().assets.Find<SNManager>("SNManager");
  if (!settings) throw framework::InvalidOperationError("SNManager is null");
  return *settings;
}

SocialNetworkNames SNManager::DetectCurrentNetwork() const {
  if (!autoSelect) return socialNetwork;
  return framework::Locale::CurrentLocale().locale == "ru" ? SocialNetworkNames::VK : SocialNetworkNames::FB;
}

}  // namespace social

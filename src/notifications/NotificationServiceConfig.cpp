/*
 * Finds an address by the name of its settings, picks the one for this game and build, and puts
 * the server's address before a mere path.
 */
#include "NotificationServiceConfig.h"

#include "app/services/SettingsPrefab.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "framework/device/Platform.h"

namespace notifications {

using namespace app;

REGISTER_SETTINGS(NotificationServiceConfig)

std::string NotificationServiceConfig::UrlOf(const std::string& settings) {
  const auto found = engine::World::Current().assets.Find<NotificationServiceConfig>(settings);
  if (!found) return "";
  const std::string& url = found->Url();
  // An empty address has no slash in front, so it stays empty, and the sender can still tell that
  // there is none.
  return url.starts_with('/') ? ServiceProvider::settings->networkServiceSettings->ServerUrl() + url : url;
}

const std::string& NotificationServiceConfig::Url() const {
  if (framework::Platform::IsDebug())
    return *ServiceProvider::ChooseForProject(&devUrlVelmoraSlots, &devUrlCobbletonSlots,
                                              &devUrlDuskwaterSlots);
  return *ServiceProvider::ChooseForProject(&releaseUrlVelmoraSlots, &releaseUrlCobbletonSlots,
                                            &releaseUrlDuskwaterSlots);
}

}  // namespace notifications

/*
 * Waits for the social network manager to be initialised, then switches each object on or off by
 * the name of the default network.
 */
#include "SocialTypeController.h"

#include "app/accounts/ISocialNetworkManager.h"

namespace ui {

using app::ServiceProvider::socialNetworkManager;

REGISTER(SocialTypeController)

engine::Task<> SocialTypeController::ShowObjects() {
  co_await socialNetworkManager.WaitForInitialization();
  const auto* networks = socialNetworkManager.Find();
  // Without a manager every object is switched off.
  for (const auto& object : objects)
    object->SetActive(networks && networks->DefaultNetworkName() == socialType);
}

}  // namespace ui

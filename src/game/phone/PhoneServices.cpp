#include "PhoneServices.h"

#include "PhoneNetwork.h"
#include "PhoneStore.h"
#include "PhoneWebView.h"

namespace game {

void UsePhoneServices(const std::string& server) {
  commerce::IStore::SetCurrent(std::make_shared<PhoneStore>(server));
  for (const auto network : {app::SocialNetworkNames::FB, app::SocialNetworkNames::VK})
    social::ISocialSdk::SetCurrent(network, std::make_shared<PhoneNetwork>(network, server));
  app::IWebView::SetCurrent(std::make_shared<PhoneWebView>());
}

}  // namespace game

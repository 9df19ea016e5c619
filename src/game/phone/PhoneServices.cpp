/*
 * Makes the phone's classes the current store, social networks, ads, notifications and web view,
 * and gives analytics a push token. Only the store and the networks are told the server.
 */
#include "PhoneServices.h"

#include "Phone.h"
#include "PhoneAds.h"
#include "PhoneNetwork.h"
#include "PhoneNotifications.h"
#include "PhoneStore.h"
#include "PhoneWebView.h"
#include "engine/platform/Device.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/values/Digest.h"

namespace game {

void UsePhoneServices(const std::string& server) {
  commerce::IStore::SetCurrent(std::make_shared<PhoneStore>(server));
  for (const auto network : {app::SocialNetworkNames::FB, app::SocialNetworkNames::VK})
    social::ISocialSdk::SetCurrent(network, std::make_shared<PhoneNetwork>(network, server));
  commerce::IAdNetworks::SetCurrent(std::make_shared<PhoneAds>());
  notifications::IDeviceNotifications::SetCurrent(std::make_shared<PhoneNotifications>());
  // The same device id gives the same token each time, unless the phone's memory holds a "token"
  // to use instead.
  framework::AnalyticsServices::Current().pushToken =
      Phone::Get("token", framework::Digest::SHA1("push" + engine::Device::Id()));
  app::IWebView::SetCurrent(std::make_shared<PhoneWebView>());
}

}  // namespace game

#include "PhoneServices.h"

#include "Phone.h"
#include "PhoneAds.h"
#include "PhoneNotifications.h"
#include "PhoneStore.h"
#include "PhoneWebView.h"
#include "engine/platform/Device.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/values/Digest.h"

namespace game {

void UsePhoneServices(const std::string& server) {
  commerce::IStore::SetCurrent(std::make_shared<PhoneStore>(server));
  commerce::IAdNetworks::SetCurrent(std::make_shared<PhoneAds>());
  notifications::IDeviceNotifications::SetCurrent(std::make_shared<PhoneNotifications>());
  framework::AnalyticsServices::Current().pushToken =
      Phone::Get("token", framework::Digest::SHA1("push" + engine::Device::Id()));
  app::IWebView::SetCurrent(std::make_shared<PhoneWebView>());
}

}  // namespace game

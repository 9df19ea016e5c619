#include "PhoneServices.h"

#include "PhoneAds.h"
#include "PhoneStore.h"
#include "PhoneWebView.h"

namespace game {

void UsePhoneServices(const std::string& server) {
  commerce::IStore::SetCurrent(std::make_shared<PhoneStore>(server));
  commerce::IAdNetworks::SetCurrent(std::make_shared<PhoneAds>());
  app::IWebView::SetCurrent(std::make_shared<PhoneWebView>());
}

}  // namespace game

#include "PhoneServices.h"

#include "PhoneStore.h"
#include "PhoneWebView.h"

namespace game {

void UsePhoneServices(const std::string& server) {
  commerce::IStore::SetCurrent(std::make_shared<PhoneStore>(server));
  app::IWebView::SetCurrent(std::make_shared<PhoneWebView>());
}

}  // namespace game

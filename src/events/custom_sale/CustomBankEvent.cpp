#include "CustomBankEvent.h"

#include "CustomBankEventWindow.h"
#include "app/services/SlotGlobalEvents.h"
#include "commerce/bank/EventInBank.h"
#include "ui/FeaturePlace.h"

namespace events::custom_sale {

REGISTER(SocialSaleViewController)
static const AddEvent<CustomBankEventPresenter> customSale(2, {.configuration = "eventSale.configuration",
                                                               .bundle = "custom_bank/",
                                                               .window = "Window",
                                                               .leftCorner = "Button",
                                                               .bankBanner = "BankBanner",
                                                               .smallBankBanner = "BotBankBanner",
                                                               .openWindow = CustomBankEventWindow::Open});

// The account that the player has just connected may have another sale.
CustomBankEventPresenter::CustomBankEventPresenter(EventNames names) : EventOf(std::move(names)) {
  const auto globalEvents = app::ServiceProvider::globalEvents.Find();
  if (!globalEvents) return;
  _loggedIn = globalEvents->OnUserLoggedIn.Connect([this](const auto&) {
    ResetState();
    RequestConfig();
  });
}

void SocialSaleViewController::OnEnable() {
  const bool isSocial = app::PresenterOf<CustomBankEventPresenter>().IsSocial();
  for (const auto& object : objectsToEnable) object->SetActive(isSocial);
  for (const auto& object : objectsToDisable) object->SetActive(!isSocial);
}

namespace {

class CustomBankEventWindowController : public commerce::BaseEventBankWindowController {
 public:
  std::optional<std::vector<std::string>> GetPurchases() const override {
    if (!HasActiveEvent()) return {};
    return Sale().Now().purchases;
  }
  DESCRIBE(CustomBankEventWindowController, (BaseEventBankWindowController))

 protected:
  bool HasActiveEvent() const override { return Sale().Running(); }
  commerce::EventBankNames Names() const override {
    return {.bundle = Sale().BundleName(),
            .banner = {},
            .bottomBanner = {},
            .slotPrefabs = Sale().Now().name + "SlotPrefabsCollection"};
  }

 private:
  static CustomBankEventPresenter& Sale() { return app::PresenterOf<CustomBankEventPresenter>(); }
};
REGISTER(CustomBankEventWindowController)
const ui::PartOfPlace inBank("Bank", "custom-sale/bank");

}  // namespace

}  // namespace events::custom_sale

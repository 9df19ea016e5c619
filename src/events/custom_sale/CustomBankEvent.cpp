/*
 * Registers the sale as an event that changes the bank, and supplies the bank with the sale's
 * products while it runs. The card controller reads the product list from the event's state, and a
 * separate component switches objects by whether the sale is social.
 */
#include "CustomBankEvent.h"

#include "CustomBankEventWindow.h"
#include "events/kit/EventCardsInBank.h"
#include "ui/FeaturePlace.h"

namespace events::custom_sale {

REGISTER(SocialSaleViewController)
static const AddEvent<CustomBankEventPresenter> customSale(2, {.configuration = "eventSale.configuration",
                                                               .bundle = "custom_bank/",
                                                               .window = "Window",
                                                               .leftCorner = "Button",
                                                               .bankBanner = "BankBanner",
                                                               .smallBankBanner = "BotBankBanner",
                                                               .changesBank = true,
                                                               .openWindow = CustomBankEventWindow::Open});

// Decided once, when the component is enabled; a change of the sale after that doesn't reach the
// objects. IsSocial is false without a running event too, so the objects for other sales are shown
// then.
void SocialSaleViewController::OnEnable() {
  const bool isSocial = TheEvent().IsSocial();
  for (const auto& object : objectsToEnable) object->SetActive(isSocial);
  for (const auto& object : objectsToDisable) object->SetActive(!isSocial);
}

namespace {

class CustomBankEventWindowController : public EventCardsInBank {
 public:
  // Without an active event this gives no list at all, which differs from an empty list of
  // products.
  std::optional<std::vector<std::string>> GetPurchases() const override {
    if (!HasActiveEvent()) return {};
    return Event().Now().purchases;
  }
  DESCRIBE(CustomBankEventWindowController, (EventCardsInBank))

 protected:
  const CustomBankEventPresenter& Event() const override { return TheEvent(); }
  std::string Look() const override { return "custom_bank/*:*SlotPrefabsCollection"; }
};
REGISTER(CustomBankEventWindowController)
const ui::PartOfPlace inBank("Bank", "custom-sale/bank");

}  // namespace

}  // namespace events::custom_sale

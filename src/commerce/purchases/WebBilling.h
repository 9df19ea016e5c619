#pragma once

#include <functional>
#include <map>

#include "IBillingBehavior.h"
#include "app/shop/BankCard.h"

namespace commerce {

// Lets players pay on a web page of the game's own, which the server may prefer to the device's store. The
// page tells that it is done by the address it goes on to. Nobody but the device remembers what was paid
// there until the game's server has confirmed it.
class WebBilling : public IBillingBehavior {
 public:
  // Without a store, the cards tell what can be bought.
  using FindCard = std::function<const app::BankCard*(const std::string& productId)>;
  explicit WebBilling(FindCard findCard) : _findCard(std::move(findCard)) {}

  engine::Task<std::vector<StoreProduct>> QueryInventory(std::vector<std::string> skus) override;
  engine::Task<BillingAnswer> BuyItem(std::string productId, std::string developerPayload) override;
  engine::Task<bool> Consume(PurchaseCompleteData payment) override;
  std::string GetPaymentType() const override { return "page"; }

 protected:
  // Empty when there is none.
  virtual engine::Task<std::string> FindAddress(std::string productId);
  virtual bool EndsWhenPaymentFails() const { return false; }  // else the player may try again on the page
  virtual double SecondsToSettle() const { return 2; }         // until the game's server knows of it

 private:
  using Parameters = std::map<std::string, std::string, std::less<>>;
  static Parameters ReadParameters(const std::string& address);
  static std::string FindInvoice(const Parameters& parameters);  // empty until it is paid
  static bool HasFailed(const Parameters& parameters);
  PurchaseCompleteData Describe(const std::string& productId, const std::string& invoice) const;

  FindCard _findCard;
};

// The same where the server gives a signed address for each purchase.
class WebBillingIos : public WebBilling {
 public:
  using WebBilling::WebBilling;

 protected:
  engine::Task<std::string> FindAddress(std::string productId) override;
  bool EndsWhenPaymentFails() const override { return true; }
  double SecondsToSettle() const override { return 3; }
};

}  // namespace commerce

#pragma once

#include "IBillingBehavior.h"
#include "framework/json/Json.h"

namespace commerce {

// Lets players pay in the device's store.
class StoreBilling : public IBillingBehavior {
 public:
  StoreBilling();

  engine::Task<std::vector<StoreProduct>> QueryInventory(std::vector<std::string> skus) override;
  engine::Task<BillingAnswer> BuyItem(std::string productId, std::string developerPayload) override;
  engine::Task<bool> Consume(PurchaseCompleteData payment) override;
  std::string GetPaymentType() const override { return "google"; }

 protected:
  // The receipt is JSON, whose "Payload" this gets. Unless that can be read, it tells nothing.
  virtual std::optional<PurchaseCompleteData> ReadPayload(const framework::JsonObject& payload,
                                                          const StorePayment& payment) const;

 private:
  std::optional<PurchaseCompleteData> ReadReceipt(const StorePayment& payment) const;

  engine::Connection _openPayments;
};

// The same for devices whose store writes its receipts otherwise.
class AmazonBillingBehaviorStore : public StoreBilling {
 public:
  engine::Task<std::vector<StoreProduct>> QueryInventory(std::vector<std::string> skus) override;
  std::string GetPaymentType() const override { return "amazon"; }

 protected:
  std::optional<PurchaseCompleteData> ReadPayload(const framework::JsonObject& payload,
                                                  const StorePayment& payment) const override;

 private:
  std::vector<StoreProduct> _products;
};

}  // namespace commerce

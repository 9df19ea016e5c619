#pragma once

#include "IBillingBehavior.h"

namespace commerce {

// Lets players pay in the device's store.
class StoreBilling : public IBillingBehavior {
 public:
  StoreBilling();

  engine::Task<std::vector<StoreProduct>> QueryInventory(std::vector<std::string> skus) override;
  engine::Task<BillingAnswer> BuyItem(std::string productId, std::string developerPayload) override;
  engine::Task<bool> Consume(PurchaseCompleteData payment) override;
  std::string GetPaymentType() const override { return "google"; }

 private:
  // None for a receipt that can't be read.
  std::optional<PurchaseCompleteData> ReadReceipt(const StorePayment& payment);

  engine::Connection _openPayments;
};

}  // namespace commerce

#pragma once

#include "IStore.h"

namespace commerce {

// Something that was paid, as the game's server wants to hear of it.
struct PurchaseCompleteData {
  std::string productId;
  std::string jsonForServer;  // holds the receipt: never to be logged
  std::string purchaseId;     // the payment's own, by which it is consumed
  std::string transactionId;  // for the statistics: tells no secret
  bool isForeign = false;     // somebody else has paid it, who has played on this device
};

struct BillingAnswer {
  std::optional<PurchaseCompleteData> payment = {};
  bool isCancelled = false;  // by the player; else something went wrong
};

// A way to pay: the device's store, or a page of the game's own.
class IBillingBehavior : public engine::Object {
 public:
  // What can be bought, with its prices; none where this way isn't open.
  virtual engine::Task<std::vector<StoreProduct>> QueryInventory(std::vector<std::string> skus) = 0;
  // The payload is text for the store.
  virtual engine::Task<BillingAnswer> BuyItem(std::string productId, std::string developerPayload) = 0;
  // The player has got what was paid.
  virtual engine::Task<bool> Consume(PurchaseCompleteData payment) = 0;
  virtual std::string GetPaymentType() const = 0;

  // Paid, and not consumed yet, by an earlier run or by others.
  engine::Event<const PurchaseCompleteData&> OnOpenPayment;
};

}  // namespace commerce

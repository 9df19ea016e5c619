#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/services/Replaceable.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace commerce {

struct StoreProduct {
  std::string id;
  double price = 0;
  std::string localizedPrice;  // as the store writes it: "1,99 €"
  std::string currency;        // "EUR"
  bool isAvailable = true;
};

// What a payment leaves behind. Only the game's server can tell whether its receipt is genuine.
struct StorePayment {
  std::string productId;
  std::string transactionId;
  std::string receipt;
};

struct StoreAnswer {
  std::optional<StorePayment> payment = {};
  bool isCancelled = false;  // by the player; else something went wrong
};

// The device's store. What is sold there can be used up: a payment stays open until it is consumed, and is
// told again at every start. Where nothing is overridden, the device has no store.
class IStore : public engine::Object, public app::Replaceable<IStore> {
 public:
  // Gives those products that it sells; none when the store can't be reached. Before that it tells of all
  // open payments by OnOpenPayment, so that nobody pays twice.
  virtual engine::Task<std::vector<StoreProduct>> Open(std::vector<std::string> productIds);
  // The payload is kept with the payment.
  virtual engine::Task<StoreAnswer> Buy(std::string productId, std::string payload);
  virtual engine::Task<bool> Consume(std::string transactionId);

  // Paid earlier, or by somebody else for the player, and not consumed yet.
  engine::Event<const StorePayment&> OnOpenPayment;
};

}  // namespace commerce

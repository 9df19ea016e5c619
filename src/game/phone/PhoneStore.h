#pragma once

#include "commerce/purchases/IStore.h"
#include "framework/json/Json.h"

namespace game {

// The phone's store. The game's local server keeps its products and payments, so that these outlive whatever
// happens to the game. `phone store off` takes the store away.
class PhoneStore : public commerce::IStore {
 public:
  explicit PhoneStore(std::string server) : _server(std::move(server)) {}

  engine::Task<std::vector<commerce::StoreProduct>> Open(std::vector<std::string> productIds) override;
  engine::Task<commerce::StoreAnswer> Buy(std::string productId, std::string payload) override;
  engine::Task<bool> Consume(std::string transactionId) override;

 private:
  // Null when no good answer came.
  engine::Task<framework::Json> Ask(std::string path, std::string body = "");
  engine::Task<> TellOpenPayments();

  std::string _server;
  std::vector<commerce::StoreProduct> _products;
  engine::Tasks _tasks;
};

}  // namespace game

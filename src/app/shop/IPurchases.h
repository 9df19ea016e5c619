#pragma once

#include <map>
#include <string>

#include "BankCard.h"
#include "app/services/ServiceProvider.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace app {

// The shop, as all features see it that sell something. Where nothing is overridden, there is no shop, and so
// neither prices nor offers.
//
//   const bool isBought = co_await IPurchases::Current().Buy("vip", "lobby", "VipStatusWindow", true);
//
// The coins of a card with "show_window" are thanked for by themselves.
class IPurchases : public engine::Object {
 public:
  IPurchases();
  // The shop of the running game.
  static IPurchases& Current();
  static void SetCurrent(engine::Ref<IPurchases> shop);

  virtual bool IsInitialized() const { return false; }  // the store has told its prices, or there is no store
  // Waits until it knows what is sold, or that it can't know now. The game goes on without a shop, too.
  engine::Until WaitForAnswer();
  // All that is sold, in the bank or elsewhere. An unknown product is an error, or none.
  const BankCard& GetProduct(const std::string& productId) const;
  virtual const std::vector<BankCard>& GetBankCards() const;  // what the bank's window sells
  virtual const BankCard* FindProduct(const std::string& /*productId*/) const { return nullptr; }
  // As buttons show it. What the shop doesn't know has none, but for that of the server's offer.
  std::string PriceOf(const std::string& productId) const;
  std::string PriceOf(const Product& offer) const;
  int64_t CoinsOf(const std::string& productId) const;  // by its card; 0 for an unknown product

  // One of the first two events tells how it went, maybe at once. The source and the window are for the
  // statistics; updateUser brings the new profile where no window thanks for the purchase. Where its card
  // doesn't tell all coins that it brings, the seller does.
  virtual void MakePurchase(const std::string& productId, const std::string& source,
                            const std::string& sourceWindow, bool updateUser, int64_t coins = 0);

  // The same for a task: waits until the player has it or not, and tells which.
  engine::Task<bool> Buy(std::string productId, std::string source, std::string sourceWindow, bool updateUser,
                         int64_t coins = 0);

  // The player has got what they paid for, at once or late: the server answers after all, or an earlier run
  // has left it open. All who sell or show it follow this, and not only what they have begun themselves.
  engine::Event<const std::string& /*productId*/> OnPurchaseSuccess;
  // Not bought, or paid and not confirmed yet. The player has been told which.
  engine::Event<const std::string& /*productId*/> OnPurchaseFailed;
  // What the server adds to a confirmed purchase, for the feature that sold it.
  engine::Event<const framework::JsonObject& /*extra*/> OnProcessExtra;

  engine::Event<> OnCardsChanged;  // there are others, or they give something else

  // What can be had once is over as soon as it was bought, whatever the server said of it before. An offer
  // remembers the moment at which the server was asked for it.
  uint64_t Moment() const { return _moment; }
  bool WasBoughtSince(uint64_t moment, const std::string& productId) const;

 private:
  virtual bool WasAnswered() const { return true; }

  uint64_t _moment = 0;  // grows with each purchase
  std::map<std::string, uint64_t> _lastBought;
  engine::Connection _counting;
};

namespace ServiceProvider {
inline constexpr Service<IPurchases> purchasesInterface{"purchases"};
}

}  // namespace app

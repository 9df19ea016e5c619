#pragma once

#include "BankBehavior.h"
#include "StoreBilling.h"
#include "WebBilling.h"
#include "app/player/UserServices.h"
#include "app/shop/IPurchases.h"
#include "commerce/promos/Promos.h"

namespace commerce {

// What the server sells: the cards of the bank, and what offers and features sell.
struct PurchaseConfiguration {
  std::vector<app::BankCard> bankCards;
  std::vector<app::BankCard> additionalItems;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PurchaseConfiguration, ())
};

// The game's shop, through which every purchase passes. It knows all that is sold, with the prices of the
// store, and goes on without a store or a server: then nothing can be bought, and the player is told.
class SlotGamePurchasesInterface : public app::IPurchases {
 public:
  SlotGamePurchasesInterface(engine::Ref<app::IServerConnection> connection,
                             engine::Ref<app::UserServices> userServices);

  bool IsInitialized() const override { return _isInited; }
  const app::BankCard* FindProduct(const std::string& productId) const override;
  const std::vector<app::BankCard>& GetBankCards() const override { return _configuration.bankCards; }
  void MakePurchase(const std::string& productId, const std::string& source, const std::string& sourceWindow,
                    bool updateUser, int64_t coins) override;

  // Asks anew what is sold and what it costs.
  void RefreshPurchases();
  // Only what the cards give.
  void RefreshPurchasesWithoutReInit();
  static void RefreshCards();  // the same for the running game's shop

 private:
  bool WasAnswered() const override { return _wasAnswered; }
  engine::Task<> LoadConfiguration();
  engine::Task<> MergeConfiguration();
  engine::Task<std::optional<PurchaseConfiguration>> AskForConfiguration();
  void TakePrices(const std::vector<StoreProduct>& products);
  engine::Ref<IBillingBehavior> ChooseBilling();
  engine::Task<Confirmation> ConfirmPurchase(PurchaseResult purchase);
  engine::Task<> BuyWhenOpen(PurchaseData data);
  framework::JsonObject DescribeForServer(const PurchaseResult& purchase) const;
  void OnConfirmed(const PurchaseResult& purchase, const framework::JsonObject& info);
  void ReportFailure(const PurchaseData& data, bool isCancelled);
  void ReportDelay(const PurchaseData& data);
  void Tell(const std::string& texts, const PurchaseData& data) const;

  engine::Ref<app::IServerConnection> _connection;
  engine::Ref<app::UserServices> _userServices;
  PurchaseConfiguration _configuration;
  std::vector<StoreProduct> _prices;
  bool _isInited = false, _wasAnswered = false;
  StoreBilling _store;
  WebBilling _page;
  BankBehavior _bank;
  SlotGamePromosInterface _promos;
  engine::Connections _connections;
  engine::TaskHandle _loading;
  engine::Tasks _tasks;
};

}  // namespace commerce

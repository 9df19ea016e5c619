#pragma once

#include <functional>
#include <list>
#include <map>
#include <set>

#include "IBillingBehavior.h"

namespace commerce {

// One purchase, as the game asks for it. All but the product is for the statistics.
struct PurchaseData {
  std::string cardId;  // the product
  std::string developerPayload = {};
  std::string source = {};
  std::string window = {};
  bool updateUser = false;  // the player's profile is to be loaded anew after it
  int64_t coins = 0;        // that it brings beside those of its card
};

// What has been paid. A restored purchase is one whose buyer doesn't wait for it any more.
struct PurchaseResult {
  PurchaseData data;
  PurchaseCompleteData payment;
  bool restore = false;
  bool wasAsked = false;  // the server, in this run
};

enum class Confirmation {
  Given,    // the player has it
  Refused,  // for good
  Pending,  // not now; the payment stays open
  Foreign,  // it is somebody else's, who has it by now
  Left      // somebody else's, too, but the server can't tell whose; or its buyer plays no more
};

// Takes care that what was paid is given, once. Purchases wait here for their turn: each is paid, confirmed
// by the game's server and consumed before the next one begins. A payment that is still open after that, or
// that an earlier run has left, is confirmed again and again beside them.
class BankBehavior : public engine::Object {
 public:
  using Confirm = std::function<engine::Task<Confirmation>(PurchaseResult)>;
  // Asked for each purchase, which keeps its way to pay.
  using ChooseBilling = std::function<engine::Ref<IBillingBehavior>()>;

  BankBehavior(ChooseBilling chooseBilling, Confirm confirm)
      : _chooseBilling(std::move(chooseBilling)), _confirm(std::move(confirm)) {}
  // All ways to pay are followed, for each may have open payments.
  void FollowOpenPayments(IBillingBehavior& billing);
  // When the account changes: what it has paid for is told anew.
  void ForgetOpenPayments();

  // A product that is being bought already isn't bought twice, nor one that the player has paid, maybe before
  // the game was started anew, and that is yet to come.
  void BuyProduct(PurchaseData data);
  void TryUpdateInventory(std::vector<std::string> skus);

  // One of them tells how a purchase has ended. The first one also comes for what was paid earlier.
  engine::Event<const std::string& /*productId*/> OnConsumeSuccess;
  engine::Event<const PurchaseData&, bool /*isCancelled*/> OnConsumeFailed;
  engine::Event<const PurchaseData&> OnConsumeDelayed;                   // it is paid, and comes later
  engine::Event<const std::vector<StoreProduct>&> OnGetInventoryFinish;  // none: there is no store

 private:
  struct Command {
    std::string productId;  // that is bought; empty when none is
    std::function<engine::Task<>()> run;
  };
  void Add(Command command);
  bool IsBeingBought(const std::string& productId) const;
  const PurchaseResult* FindOpen(const std::string& productId) const;
  engine::Task<> RunCommands();
  engine::Task<> LoadInventory(std::vector<std::string> skus);
  static engine::Task<> LookForOpenPayments(engine::Ref<IBillingBehavior> billing,
                                            std::vector<std::string> skus);
  engine::Task<> Purchase(PurchaseData data);
  void Keep(engine::Ref<IBillingBehavior> billing, PurchaseResult paid);
  engine::Task<> Settle(engine::Ref<IBillingBehavior> billing, PurchaseResult paid);

  ChooseBilling _chooseBilling;
  Confirm _confirm;
  std::list<Command> _commands;  // the first one runs
  std::vector<engine::Ref<IBillingBehavior>> _billings;
  std::map<std::string, PurchaseResult> _open;  // by the payments' ids
  std::set<std::string> _answered;              // their ids, too, once the server has answered for good
  engine::Connections _openPayments;
  engine::Tasks _settling, _tasks;
};

}  // namespace commerce

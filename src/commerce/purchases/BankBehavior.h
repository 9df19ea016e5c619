#pragma once

#include <functional>
#include <list>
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
};

// What has been paid. A restored purchase is one that the player didn't make just now.
struct PurchaseResult {
  PurchaseData data;
  PurchaseCompleteData payment;
  bool restore = false;
};

enum class Confirmation {
  Given,    // the player has it
  Refused,  // for good
  Pending   // not now; the payment stays open, and comes back
};

// Takes care that what was paid is given, once. All that concerns money waits here for its turn: a purchase
// is paid, confirmed by the game's server and consumed before the next one begins. Payments that were left
// open join the queue as soon as they are heard of.
class BankBehavior : public engine::Object {
 public:
  using Confirm = std::function<engine::Task<Confirmation>(PurchaseResult)>;
  // Asked for each purchase, which keeps its way to pay.
  using ChooseBilling = std::function<engine::Ref<IBillingBehavior>()>;

  BankBehavior(ChooseBilling chooseBilling, Confirm confirm)
      : _chooseBilling(std::move(chooseBilling)), _confirm(std::move(confirm)) {}
  void FollowOpenPayments(IBillingBehavior& billing);

  // A product that is being bought already isn't bought twice.
  void BuyProduct(PurchaseData data);
  void TryUpdateInventory(std::vector<std::string> skus);

  engine::Event<const std::string& /*productId*/> OnConsumeSuccess;
  engine::Event<const std::string& /*productId*/, bool /*isCancelled*/> OnConsumeFailed;
  engine::Event<const std::vector<StoreProduct>&> OnGetInventoryFinish;  // none: there is no store

 private:
  struct Command {
    std::string subject;    // two of the same aren't needed
    std::string productId;  // whose buyer hears of an error; empty when nobody waits
    std::function<engine::Task<>()> run;
  };
  void Add(Command command);
  engine::Task<> RunCommands();
  engine::Task<> LoadInventory(std::vector<std::string> skus);
  engine::Task<> Purchase(PurchaseData data);
  engine::Task<> Restore(engine::Ref<IBillingBehavior> billing, PurchaseCompleteData payment);
  engine::Task<> Finish(engine::Ref<IBillingBehavior> billing, PurchaseResult paid);

  ChooseBilling _chooseBilling;
  Confirm _confirm;
  std::list<Command> _commands;  // the first one runs
  std::set<std::string> _given;  // the payments, by their ids
  engine::Connections _openPayments;
  engine::Tasks _tasks;
};

}  // namespace commerce

#include "BankBehavior.h"

#include <algorithm>

#include "engine/World.h"

namespace commerce {

using namespace engine;

void BankBehavior::FollowOpenPayments(IBillingBehavior& billing) {
  const Ref<IBillingBehavior> source = &billing;
  _openPayments += billing.OnOpenPayment.Connect([=, this](const PurchaseCompleteData& payment) {
    Add({payment.purchaseId, "", [=, this] { return Restore(source, payment); }});
  });
}

void BankBehavior::BuyProduct(PurchaseData data) {
  Add({data.cardId, data.cardId, [=, this] { return Purchase(data); }});
}

void BankBehavior::TryUpdateInventory(std::vector<std::string> skus) {
  Add({"", "", [=, this] { return LoadInventory(skus); }});
}

void BankBehavior::Add(Command command) {
  if (!command.subject.empty() && std::ranges::count(_commands, command.subject, &Command::subject) > 0)
    return;
  _commands.push_back(std::move(command));
  if (_commands.size() == 1) _tasks.Run(RunCommands());
}

// An error ends its own command only.
Task<> BankBehavior::RunCommands() {
  while (!_commands.empty()) {
    const std::string productId = _commands.front().productId;
    const TaskHandle task = _tasks.Run(_commands.front().run());
    co_await task;
    _commands.pop_front();
    if (task.WasCutShort() && !productId.empty()) World::Current().Raise(OnConsumeFailed, productId, false);
  }
}

Task<> BankBehavior::LoadInventory(std::vector<std::string> skus) {
  const auto products = co_await _chooseBilling()->QueryInventory(std::move(skus));
  World::Current().Raise(OnGetInventoryFinish, products);
}

Task<> BankBehavior::Purchase(PurchaseData data) {
  const Ref<IBillingBehavior> billing = _chooseBilling();
  const BillingAnswer answer = co_await billing->BuyItem(data.cardId, data.developerPayload);
  if (answer.payment)
    co_await Finish(billing, {data, *answer.payment});
  else
    World::Current().Raise(OnConsumeFailed, data.cardId, answer.isCancelled);
}

Task<> BankBehavior::Restore(Ref<IBillingBehavior> billing, PurchaseCompleteData payment) {
  return Finish(billing, {{payment.productId}, payment, true});
}

// A payment can be heard of twice: from its own purchase, and as one that is still open. What was given isn't
// shown again, but the store may not know yet.
Task<> BankBehavior::Finish(Ref<IBillingBehavior> billing, PurchaseResult paid) {
  const std::string id = paid.payment.purchaseId, productId = paid.data.cardId;
  if (_given.contains(id)) {
    co_await billing->Consume(paid.payment);
    co_return;
  }
  const Confirmation confirmation = co_await _confirm(paid);
  if (confirmation == Confirmation::Given) _given.insert(id);
  if (confirmation != Confirmation::Pending) co_await billing->Consume(paid.payment);
  if (confirmation == Confirmation::Given)
    World::Current().Raise(OnConsumeSuccess, productId);
  else if (!paid.restore)  // nobody waits for an old one
    World::Current().Raise(OnConsumeFailed, productId, false);
}

}  // namespace commerce

/*
 * Runs purchases and inventory queries one by one from _commands, while payments that stay open
 * are settled by tasks of their own beside the queue. Purchase() pays, confirms and consumes; what
 * it can't finish goes through Keep() into _open, and Settle() repeats the missing steps. Both
 * paths share _answered: once a payment's id is there, Settle() skips the confirmation and only
 * consumes.
 */
#include "BankBehavior.h"

#include <algorithm>

#include "engine/World.h"

namespace commerce {

using namespace engine;

void BankBehavior::FollowOpenPayments(IBillingBehavior& billing) {
  const Ref<IBillingBehavior> source = &billing;
  _billings.push_back(source);
  _openPayments += billing.OnOpenPayment.Connect(
      [=, this](const PurchaseCompleteData& payment) { Keep(source, {{payment.productId}, payment, true}); });
}

void BankBehavior::ForgetOpenPayments() {
  // _answered stays as it is, so that a payment told anew after this isn't confirmed a second
  // time.
  _settling.StopAll();
  _open.clear();
}

// Payments that the server has answered don't count, though they may still wait to be consumed.
const PurchaseResult* BankBehavior::FindOpen(const std::string& productId) const {
  for (const auto& [id, paid] : _open)
    if (paid.data.cardId == productId && !paid.payment.isForeign && !_answered.contains(id)) return &paid;
  return nullptr;
}

void BankBehavior::BuyProduct(PurchaseData data) {
  if (!IsBeingBought(data.cardId)) Add({data.cardId, [=, this] { return Purchase(data); }});
}

bool BankBehavior::IsBeingBought(const std::string& productId) const {
  return std::ranges::count(_commands, productId, &Command::productId) > 0;
}

void BankBehavior::TryUpdateInventory(std::vector<std::string> skus) {
  Add({"", [=, this] { return LoadInventory(skus); }});
}

void BankBehavior::Add(Command command) {
  _commands.push_back(std::move(command));
  // The running command stays in front until it has ended, so with a size of 2 or more the runner
  // gets to this one by itself.
  if (_commands.size() == 1) _tasks.Run(RunCommands());
}

// An error ends its own command only.
Task<> BankBehavior::RunCommands() {
  while (!_commands.empty()) {
    const std::string productId = _commands.front().productId;
    const TaskHandle task = _tasks.Run(_commands.front().run());
    co_await task;
    _commands.pop_front();
    // Tells the buyer, who might otherwise wait for an outcome in vain; an inventory query has an
    // empty id and no buyer.
    if (task.WasCutShort() && !productId.empty())
      World::Current().Raise(OnConsumeFailed, PurchaseData{productId}, false);
  }
}

// The store may have open payments although the page sells now, and the other way round. Nothing is sold
// before they are known.
Task<> BankBehavior::LoadInventory(std::vector<std::string> skus) {
  const Ref<IBillingBehavior> seller = _chooseBilling();
  for (const auto& other : _billings)
    if (other != seller) _tasks.Run(LookForOpenPayments(other, skus));
  const auto products = co_await seller->QueryInventory(skus);
  World::Current().Raise(OnGetInventoryFinish, products);
}
Task<> BankBehavior::LookForOpenPayments(Ref<IBillingBehavior> billing, std::vector<std::string> skus) {
  co_await billing->QueryInventory(std::move(skus));
}

Task<> BankBehavior::Purchase(PurchaseData data) {
  World& world = World::Current();
  // An open payment for the product is answered with a delay rather than a second charge.
  if (const PurchaseResult* const open = FindOpen(data.cardId))
    co_return world.Raise(OnConsumeDelayed, PurchaseData(open->data));
  const Ref<IBillingBehavior> billing = _chooseBilling();
  const BillingAnswer answer = co_await billing->BuyItem(data.cardId, data.developerPayload);
  if (!answer.payment) co_return world.Raise(OnConsumeFailed, data, answer.isCancelled);

  PurchaseResult paid{data, *answer.payment};
  const Confirmation confirmation = co_await _confirm(paid);
  // Its buyer has left. Whoever plays now hears of it anew.
  if (confirmation == Confirmation::Left) co_return world.Raise(OnConsumeFailed, data, true);
  // Set before Consume(), during whose wait FindOpen() and Settle() may look the id up.
  if (confirmation != Confirmation::Pending) _answered.insert(paid.payment.purchaseId);
  paid.wasAsked = true;
  // A pending payment isn't consumed, for the server hasn't decided. An answered one that can't be
  // consumed is kept as well, and its buyer still hears the outcome below.
  if (confirmation == Confirmation::Pending || !co_await billing->Consume(paid.payment)) Keep(billing, paid);
  switch (confirmation) {
    case Confirmation::Given:
      co_return world.Raise(OnConsumeSuccess, data.cardId);
    case Confirmation::Pending:
      co_return world.Raise(OnConsumeDelayed, data);
    default:
      co_return world.Raise(OnConsumeFailed, data, confirmation == Confirmation::Foreign);
  }
}

// A payment can be heard of several times.
void BankBehavior::Keep(Ref<IBillingBehavior> billing, PurchaseResult paid) {
  // try_emplace leaves a known entry alone, so a payment that is already in _open gets no second
  // Settle() task.
  const auto [known, isNew] = _open.try_emplace(paid.payment.purchaseId, paid);
  known->second.restore &= paid.restore;
  if (isNew) _settling.Run(Settle(std::move(billing), std::move(paid)));
}

// Asks until the server has answered for good.
Task<> BankBehavior::Settle(Ref<IBillingBehavior> billing, PurchaseResult paid) {
  constexpr double secondsToNextTry = 10;
  const std::string id = paid.payment.purchaseId, productId = paid.data.cardId;
  paid.restore = true;
  while (true) {
    // Who buys the same right now may be confirming just this payment.
    co_await Until([=, this] { return !IsBeingBought(productId); });
    // Looked up after the wait, as the purchase that just ended may have brought the answer.
    if (!_answered.contains(id)) {
      const Confirmation confirmation = co_await _confirm(paid);
      if (confirmation == Confirmation::Left) break;
      if (confirmation != Confirmation::Pending) _answered.insert(id);
      if (confirmation == Confirmation::Given) World::Current().Raise(OnConsumeSuccess, productId);
    }
    // If the payment was given but not consumed, the next try in 10 seconds repeats only
    // Consume(), with no second OnConsumeSuccess.
    if (_answered.contains(id) && co_await billing->Consume(paid.payment)) break;
    paid.wasAsked = true;
    co_await Seconds(secondsToNextTry);
  }
  _open.erase(id);
}

}  // namespace commerce

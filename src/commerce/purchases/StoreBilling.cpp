#include "StoreBilling.h"

#include <algorithm>

#include "app/player/ClientInfo.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;
using framework::JsonObject;

StoreBilling::StoreBilling()
    : _openPayments(IStore::Current().OnOpenPayment.Connect([this](const StorePayment& payment) {
        if (const auto read = ReadReceipt(payment)) World::Current().Raise(OnOpenPayment, *read);
      })) {}

Task<std::vector<StoreProduct>> StoreBilling::QueryInventory(std::vector<std::string> skus) {
  return IStore::Current().Open(std::move(skus));
}

Task<BillingAnswer> StoreBilling::BuyItem(std::string productId, std::string developerPayload) {
  const StoreAnswer answer = co_await IStore::Current().Buy(productId, developerPayload);
  if (!answer.payment) co_return {.isCancelled = answer.isCancelled};
  co_return {.payment = ReadReceipt(*answer.payment)};
}

Task<bool> StoreBilling::Consume(PurchaseCompleteData payment) {
  return IStore::Current().Consume(payment.purchaseId);
}

static JsonObject Parse(const std::string& text) {
  const auto value = framework::Json::Parse(text);
  return value ? value->AsObject() : nullptr;
}

std::optional<PurchaseCompleteData> StoreBilling::ReadReceipt(const StorePayment& payment) const {
  const JsonObject receipt = Parse(payment.receipt);
  const JsonObject payload = receipt ? Parse(receipt.GetString("Payload")) : nullptr;
  auto read = payload ? ReadPayload(payload, payment) : std::nullopt;
  if (!read) framework::Log::Error("[Billing]: the receipt of {0} can't be read", payment.productId);
  return read;
}

// What the game has given the store to keep begins with the player.
static bool IsPaidByOther(const JsonObject& bought) {
  const auto player = app::ServiceProvider::clientInfo.Find();
  const std::string payload = bought ? bought.GetString("developerPayload") : "";
  const std::string payer = payload.substr(0, payload.find(','));
  return player && player->User() && !payer.empty() && payer != player->User()->UserId();
}

// {"json": text, "signature"}, and the json tells what was bought. The server checks the signature, and so
// gets that text as it is.
std::optional<PurchaseCompleteData> StoreBilling::ReadPayload(const JsonObject& payload,
                                                              const StorePayment& payment) const {
  if (!payload.ContainsNonNullValue("json")) return {};
  const JsonObject forServer{{"paymentType", GetPaymentType()},
                             {"purchaseData", payload["json"]},
                             {"signature", payload["signature"]}};
  const std::string& token = payment.transactionId;
  return PurchaseCompleteData{payment.productId, forServer.ToString(), token,
                              token.substr(0, token.find('.')),
                              IsPaidByOther(Parse(payload.GetString("json")))};
}

Task<std::vector<StoreProduct>> AmazonBillingBehaviorStore::QueryInventory(std::vector<std::string> skus) {
  _products = co_await StoreBilling::QueryInventory(std::move(skus));
  co_return _products;
}

std::optional<PurchaseCompleteData> AmazonBillingBehaviorStore::ReadPayload(
    const JsonObject& payload, const StorePayment& payment) const {
  if (!payload.ContainsNonNullValue("receiptId")) return {};
  const auto product = std::ranges::find(_products, payment.productId, &StoreProduct::id);
  const JsonObject forServer{
      {"paymentType", GetPaymentType()},   {"receiptId", payload["receiptId"]},
      {"amazonUserId", payload["userId"]}, {"isTest", payload.GetBoolean("isSandbox") ? "1" : "0"},
      {"sku", payment.productId},          {"currency", product == _products.end() ? "" : product->currency}};
  return PurchaseCompleteData{payment.productId, forServer.ToString(), payment.transactionId,
                              payment.transactionId};
}

}  // namespace commerce

#include "StoreBilling.h"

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

// A receipt is {"Payload": text}, that text {"json": text, "signature"}, and its json what was bought. The
// server checks the signature, and so gets that text as it is.
std::optional<PurchaseCompleteData> StoreBilling::ReadReceipt(const StorePayment& payment) {
  const auto read = [](const std::string& text) {
    const auto value = framework::Json::Parse(text);
    return value ? value->AsObject() : nullptr;
  };
  const JsonObject receipt = read(payment.receipt);
  const JsonObject payload = receipt ? read(receipt.GetString("Payload")) : nullptr;
  if (!payload || !payload.ContainsNonNullValue("json")) {
    framework::Log::Error("[Billing]: the receipt of {0} can't be read", payment.productId);
    return {};
  }
  const JsonObject forServer{{"paymentType", GetPaymentType()},
                             {"purchaseData", payload["json"]},
                             {"signature", payload["signature"]}};
  return PurchaseCompleteData{payment.productId, forServer.ToString(), payment.transactionId};
}

}  // namespace commerce

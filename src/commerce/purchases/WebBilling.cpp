#include "WebBilling.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "app/connection/CommandReply.h"
#include "app/features/SupportPageService.h"
#include "app/player/User.h"
#include "app/services/DeploymentSettings.h"
#include "app/services/WebviewService.h"
#include "engine/Answer.h"
#include "engine/Scalar.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/values/Digest.h"

namespace commerce {

using namespace app;
using namespace engine;
using framework::JsonObject;
namespace Digest = framework::Digest;

namespace {

struct PagePayment {
  int64_t player = 0;
  std::string productId, invoice;
  DESCRIBE(PagePayment, (), player, productId, invoice)
};

constexpr auto openPayments = "OpenPagePayments";

std::vector<PagePayment> LoadPayments() {
  std::vector<PagePayment> payments;
  const auto saved = framework::Json::Parse(Preferences::GetText(openPayments));
  if (!saved || !saved->AsArray()) return payments;
  for (const JsonObject& payment : saved->AsArray().AsObjects())
    payments.push_back(payment.ToObject<PagePayment>());
  return payments;
}

void SavePayments(const std::vector<PagePayment>& payments) {
  Preferences::SetText(openPayments, framework::JsonArray::FromObject(payments).ToString());
  Preferences::Save();
}

int64_t PlayerId() {
  const SlotUserProfile* player = User::UserData();
  return player ? player->id : 0;
}

}  // namespace

Task<std::vector<StoreProduct>> WebBilling::QueryInventory(std::vector<std::string> skus) {
  for (const PagePayment& payment : LoadPayments()) {
    PurchaseCompleteData paid = Describe(payment.productId, payment.invoice);
    paid.isForeign = payment.player != PlayerId();
    World::Current().Raise(OnOpenPayment, paid);
  }
  std::vector<StoreProduct> products;
  for (const std::string& sku : skus)
    if (const BankCard* card = _findCard(sku))
      products.push_back({.id = sku,
                          .price = card->price,
                          .localizedPrice = fmt::format("{:.2f} USD", card->price),
                          .currency = "USD"});
  co_return products;
}

Task<BillingAnswer> WebBilling::BuyItem(std::string productId, std::string) {
  const std::string address = co_await FindAddress(productId);
  if (address.empty()) co_return {};

  const Ref<WebviewService> pages = ServiceProvider::webviewService.Find();
  const bool endsWhenPaymentFails = EndsWhenPaymentFails();
  const Connection started = pages->OnStarted.Connect([=](const std::string& page) {
    const Parameters parameters = ReadParameters(page);
    const std::string invoice = FindInvoice(parameters);
    if (!invoice.empty() || (endsWhenPaymentFails && HasFailed(parameters))) pages->Close(invoice);
  });
  const Answer<std::string> closed;
  pages->ShowWebView(address, closed.Success());
  const auto invoice = co_await closed;
  if (!invoice || invoice->empty()) co_return {.isCancelled = true};

  std::vector<PagePayment> payments = LoadPayments();
  payments.push_back({PlayerId(), productId, *invoice});
  SavePayments(payments);
  co_await Seconds(SecondsToSettle());
  co_return {.payment = Describe(productId, *invoice)};
}

PurchaseCompleteData WebBilling::Describe(const std::string& productId, const std::string& invoice) const {
  const JsonObject forServer{{"paymentType", GetPaymentType()},
                             {"purchaseData", JsonObject{{"purchaseId", invoice}}}};
  return {productId, forServer.ToString(), invoice, invoice};
}

Task<bool> WebBilling::Consume(PurchaseCompleteData payment) {
  std::vector<PagePayment> payments = LoadPayments();
  std::erase_if(payments, [&](const PagePayment& open) { return open.invoice == payment.purchaseId; });
  SavePayments(payments);
  co_return true;
}

// The page checks the signature, which covers just the text that is sent.
Task<std::string> WebBilling::FindAddress(std::string productId) {
  const JsonObject order{{"user_id", PlayerId()}, {"product_id", productId}, {"is_tester", 0}};
  const std::string data = Digest::ToBase64(order.ToString());
  const std::string signature = Digest::MD5(data + DeploymentSettings::Current().paymentKey);
  co_return ServiceProvider::supportPage->Config().link + "?data=" + signature + "." + data;
}

Task<std::string> WebBillingIos::FindAddress(std::string productId) {
  const Answer<std::string> link;
  CommandReply::Send(
      *ServiceProvider::serverConnection, "support.link", {{"productId", productId}},
      [found = link.Success()](const JsonObject& reply) { found(reply.GetString("link")); },
      [fail = link.Failure()](const JsonObject&) { fail(); });
  co_return (co_await link).value_or("");
}

WebBilling::Parameters WebBilling::ReadParameters(const std::string& address) {
  Parameters parameters;
  const size_t begin = address.find('?');
  if (begin == address.npos) return parameters;
  for (const auto& part : std::views::split(std::string_view(address).substr(begin + 1), '&')) {
    const std::string parameter(part.begin(), part.end());
    const size_t equals = parameter.find('=');
    parameters[parameter.substr(0, equals)] = equals == parameter.npos ? "" : parameter.substr(equals + 1);
  }
  return parameters;
}

// Where the page stands behind a protecting one, the parameters have other names.
std::string WebBilling::FindInvoice(const Parameters& parameters) {
  struct Form {
    const char *player, *status, *done, *invoice;
  };
  for (const auto& [player, status, done, invoice] :
       {Form{"user_id", "status", "done", "invoice_id"},
        Form{"fix_pid", "fix_userReturnStatus", "success", "fix_invoice"}}) {
    const auto state = parameters.find(status), paid = parameters.find(invoice);
    if (parameters.contains(player) && state != parameters.end() && state->second == done &&
        paid != parameters.end() && !paid->second.empty())
      return paid->second;
  }
  return "";
}

bool WebBilling::HasFailed(const Parameters& parameters) {
  return std::ranges::any_of(parameters, [](const auto& parameter) {
    return LowerCase(parameter.first).ends_with("status") && parameter.second == "fail";
  });
}

}  // namespace commerce

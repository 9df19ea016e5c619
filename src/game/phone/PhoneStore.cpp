/*
 * Sells products by asking the game's local server and lets the player decide on a card of the
 * phone. Open fills _products, and Buy finds only what is in there, so Open has to come first. A
 * payment reaches the game in two ways: as Buy's answer, or through OnOpenPayment when
 * TellOpenPayments finds it among the server's orders.
 */
#include "PhoneStore.h"

#include <fmt/format.h>

#include <algorithm>

#include "Phone.h"
#include "app/shop/IPurchases.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace game {

using namespace engine;
using namespace commerce;
using framework::Json;
using framework::JsonObject;

// Both texts are taken by value, since the coroutine may still need them when the caller's
// temporaries are gone.
Task<Json> PhoneStore::Ask(std::string path, std::string body) {
  if (Phone::Get("store") == "off") co_return {};
  co_return co_await Phone::AskServer(_server, path, body);
}

// An order is {"json", "signature"}: what was bought, and the proof of it.
static StorePayment ReadPayment(const JsonObject& order) {
  // The order holds what was bought as JSON within a text, so that is parsed once more.
  const JsonObject bought(order.GetString("json"));
  return {.productId = bought.GetString("productId"),
          .transactionId = bought.GetString("purchaseToken"),
          .receipt = JsonObject{{"Payload", order.ToString()}}.ToString()};
}

Task<std::vector<StoreProduct>> PhoneStore::Open(std::vector<std::string> productIds) {
  const Json reply = co_await Ask("store");
  _products.clear();
  if (!reply.AsArray()) {  // what was paid comes as soon as the store answers again
    // Without this, each failed Open would leave one more task asking for the same orders.
    _tasks.StopAll();
    _tasks.Run(TellOpenPayments());
    co_return _products;
  }
  for (const JsonObject& product : reply.AsArray().AsObjects()) {
    const std::string id = product.GetString("id"), currency = product.GetString("currency");
    const double price = product.GetDouble("price");
    if (std::ranges::count(productIds, id) > 0)
      _products.push_back(
          {.id = id, .price = price, .localizedPrice = fmt::format("${:.2f}", price), .currency = currency});
  }
  // The orders are told before Open returns, so whoever wants OnOpenPayment must be connected by
  // then.
  co_await TellOpenPayments();
  co_return _products;
}

Task<> PhoneStore::TellOpenPayments() {
  constexpr double patience = 10;
  Json reply;
  while (!(reply = co_await Ask("orders?account=" + Device::Id())).AsArray()) co_await Seconds(patience);
  for (const JsonObject& order : reply.AsArray().AsObjects())
    World::Current().Raise(OnOpenPayment, ReadPayment(order));
}

// The store's own name of a product: those of a feature begin alike, and all others are packs of coins.
static std::string NameOf(const std::string& productId) {
  const auto& locale = framework::Locale::CurrentLocale();
  const app::BankCard* card = app::IPurchases::Current().FindProduct(productId);
  const std::string coins =
      card ? framework::LocaleExtension::GetNumberToText(locale, card->coins) : productId;
  // An id "garden_small" gives "phone_store_garden"; one without "_" stays whole, as find then
  // returns npos. Where there is no such text, the amount of coins is used.
  const std::string feature = "phone_store_" + productId.substr(0, productId.find('_'));
  return locale.GetText(
      feature, framework::LocaleExtension::GetText(locale, "phone_store_amount", {{"coins", coins}}));
}

Task<StoreAnswer> PhoneStore::Buy(std::string productId, std::string payload) {
  const auto product = std::ranges::find(_products, productId, &StoreProduct::id);
  if (product == _products.end()) co_return {};
  const std::string answer = co_await Phone::Show({.title = framework::Locale::GetText("phone_store"),
                                                   .text = NameOf(productId) + "\n" + product->localizedPrice,
                                                   .buttons = {"Buy", "Fail", "Cancel"}});
  // "Fail" ends here too, with neither a payment nor isCancelled.
  if (answer != "Buy") co_return {.isCancelled = answer == "Cancel"};
  const Json reply = co_await Ask(
      "buy", JsonObject{{"account", Device::Id()}, {"productId", productId}, {"developerPayload", payload}}
                 .ToString());
  if (!reply.AsObject()) {  // it may have been paid all the same
    _tasks.Run(TellOpenPayments());
    co_return {};
  }
  co_return {.payment = ReadPayment(reply.AsObject())};
}

// False also when no answer came, and then the server may or may not have consumed it.
Task<bool> PhoneStore::Consume(std::string transactionId) {
  const Json reply = co_await Ask("consume", JsonObject{{"purchaseToken", transactionId}}.ToString());
  co_return bool(reply.AsObject());
}

}  // namespace game

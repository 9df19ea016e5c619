#include "../Shop.h"

namespace backend {

// The store of a phone that has none. It is no part of the game: both only share its receipts. An order is
// {"productId", "account", "receipt", "signature", "isConsumed"}, and "player" once the game has given it.

static Page Write(Json json) { return {.body = json.Write(), .type = "application/json; charset=utf-8"}; }

static Page ListProducts(Visit&) {
  Json::Array products;
  for (const Product& product : Products::All())
    products.push_back(Json::Object{{"id", product.id}, {"price", product.price}, {"currency", "USD"}});
  return Write(products);
}

static Json::Object ReceiptOf(const Json& order) {
  return {{"json", order["receipt"]}, {"signature", order["signature"]}};
}

static Page Buy(Visit& visit) {
  const Json asked = Json::Parse(visit.body);
  const Product& product = Products::Get(asked["productId"].Text());
  std::string token;
  do token = "t" + visit.game.MakeSecret() + ".1";
  while (visit.game.orders.All().contains(token));  // a seeded server repeats itself when it starts anew
  const Json receipt = Json::Object{
      {"productId", product.id}, {"purchaseToken", token}, {"developerPayload", asked["developerPayload"]}};
  const Json order = Json::Object{{"productId", product.id},
                                  {"account", asked["account"]},
                                  {"receipt", receipt.Write()},
                                  {"signature", visit.game.MakeSecret()}};
  visit.game.orders.Save(token, order);
  return Write(ReceiptOf(order));
}

static Page ListOpenOrders(Visit& visit) {
  const std::string account = visit.Parameter("account");
  Json::Array open;
  for (const auto& [token, order] : visit.game.orders.All())
    if (order["account"].Text() == account && !order["isConsumed"].Truth()) open.push_back(ReceiptOf(order));
  return Write(open);
}

static Page Consume(Visit& visit) {
  const std::string token = Json::Parse(visit.body)["purchaseToken"].Text();
  const auto found = visit.game.orders.All().find(token);
  if (found == visit.game.orders.All().end()) throw CommandError(WrongRequest, "No such order");
  Json order = found->second;
  order["isConsumed"] = true;
  visit.game.orders.Save(token, order);
  return Write(Json::Object());
}

static const Paths paths{{"GET", "/phone/store", ListProducts},
                         {"GET", "/phone/orders", ListOpenOrders},
                         {"POST", "/phone/buy", Buy},
                         {"POST", "/phone/consume", Consume}};

}  // namespace backend

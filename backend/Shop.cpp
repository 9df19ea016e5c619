/*
 * Keeps the product catalog and turns a payment into what the player receives. Products, card
 * add-ons and purchase listeners register themselves through constructors into function-local
 * static lists. Give looks up the payment in the player's record first, then builds the card,
 * grants it, runs the listeners and records the result.
 */
#include "Shop.h"

#include <algorithm>

#include "Events.h"
#include "Rewards.h"

namespace backend {

// Filled before main() begins, and never changed after.
static std::vector<Product>& KnownProducts() {
  // Created on first use, so constructors of static objects in other source files can register
  // products in whatever order they run.
  static std::vector<Product> products;
  return products;
}

Products::Products(std::initializer_list<Product> products) {
  KnownProducts().insert(KnownProducts().end(), products);
}

const std::vector<Product>& Products::All() { return KnownProducts(); }

const Product& Products::Get(std::string_view id) {
  // Matches the id exactly and returns a reference into the catalog; an unknown id throws instead
  // of yielding an empty product.
  const auto product = std::ranges::find(KnownProducts(), id, &Product::id);
  if (product == KnownProducts().end()) throw CommandError(WrongRequest, "No such product");
  return *product;
}

Json Products::CardOf(const Product& product) {
  // Works on a copy, so add-ons for one player never alter the catalog's card.
  Json card = product.card;
  card["productId"] = product.id;
  card["price"] = product.price;
  return card;
}

static Added<BankItems::Add>& AllItems() {
  static Added<BankItems::Add> items;
  return items;
}
BankItems::BankItems(Add add, std::source_location where) { AllItems().Add(add, where); }
void BankItems::AddTo(Json& card, const Playing& who, const Product& product, bool isPaid) {
  if (!product.isInBank && !product.isForSales) return;
  for (const Add add : AllItems().In(who.game.project)) add(card, who, product, isPaid);
}

static Added<PurchaseListener::Listen>& Listeners() {
  static Added<PurchaseListener::Listen> listeners;
  return listeners;
}
PurchaseListener::PurchaseListener(Listen listen, std::source_location where) {
  Listeners().Add(listen, where);
}
void PurchaseListener::TellAll(Purchase& purchase) {
  for (const Listen listen : Listeners().In(purchase.game.project)) listen(purchase);
}

// The player's record["purchases"] has a member for each payment that was given; it is saved together with
// what that payment gave.
Json::Object Give(Game& game, Player& player, const std::string& payment, const Product& product,
                  Moment now) {
  // A repeated payment id returns the stored result and grants nothing again.
  if (const Json& given = player.record["purchases"][payment]; !given.IsNull()) return given.Members();
  Json card = Products::CardOf(product);
  Purchase purchase{game, player, card, now};
  // Add-ons must run before Grant, which hands out the finished card.
  BankItems::AddTo(card, purchase, product, true);
  Grant(player, card, now);
  Json::Object extra = product.give ? product.give(purchase) : Json::Object();
  // Card coins are added to those from the product's own give: 100 and 20 report 120.
  if (const int64_t coins = std::as_const(card)["coins"].Integer(); coins > 0)
    extra["coins"] = extra["coins"].Integer() + coins;
  // Listeners run before the donate total grows and before the payment is recorded.
  PurchaseListener::TellAll(purchase);
  const Json* paid = &std::as_const(player.record)["donate"];
  // The total may be stored as a double or an integer; integer 5 plus price 2 becomes 7.0.
  const auto* dollars = std::get_if<double>(&paid->Value());
  player.record["donate"] = (dollars ? *dollars : double(paid->Integer())) + product.price;
  const Json::Object given{{"productId", product.id}, {"extra", extra}};
  player.record["purchases"][payment] = given;
  return given;
}

}  // namespace backend

#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "Game.h"

namespace backend {

// Something that was paid, on its way to the player.
struct Purchase {
  Game& game;
  Player& player;
  const Json& card;
  Moment now = 0;
};

// Something that is sold for money. Each feature makes its own known in its file:
//
//   static const Products products{{.id = "vip", .price = 4.99, .give = Prolong}};
//
// The card is what the client shows: "coins", "collectionPacks", "isBestValue". Coins and packs on it are
// given by themselves; all else gives `give`, whose answer reaches the feature's client as "extra". Where it
// pays coins of its own it tells them there, {"coins": 500}, so that the player is thanked for all.
struct Product {
  std::string id;
  double price = 0;  // in dollars
  Json::Object card = {};
  Json::Object (*give)(Purchase& purchase) = nullptr;
  bool isInBank = false;    // else an offer or a feature sells it
  bool isForSales = false;  // the bank has it only while an event makes it sell this
};

class Products {
 public:
  Products(std::initializer_list<Product> products);
  // One for each row of a feature's table: "products{packs, ProductOf}".
  template <class Row, size_t count>
  Products(const Row (&table)[count], Product (*productOf)(const Row& row)) {
    for (const Row& row : table) Products{productOf(row)};
  }
  static const std::vector<Product>& All();
  // An error for an unknown one.
  static const Product& Get(std::string_view id);
  static Json CardOf(const Product& product);
};

// Lets a feature give more with the bank's packs: players see it on the cards, and get it. What was paid late
// is given all the same, though the feature's time may be over. It stands in the feature's own file:
//
//   static const BankItems spades(AddSpades);
struct Playing;
class BankItems {
 public:
  using Add = void (*)(Json& card, const Playing& who, const Product& product, bool isPaid);
  explicit BankItems(Add add, std::source_location where = std::source_location::current());
  static void AddTo(Json& card, const Playing& who, const Product& product, bool isPaid);
};

// Lets a feature hear of all that is sold: it stands in the feature's own file.
//
//   static const PurchaseListener listener(StampCard);
class PurchaseListener {
 public:
  using Listen = void (*)(Purchase& purchase);
  explicit PurchaseListener(Listen listen, std::source_location where = std::source_location::current());
  static void TellAll(Purchase& purchase);
};

// Gives what was paid, and tells the client of it. A payment gives once, however often it is asked for.
Json::Object Give(Game& game, Player& player, const std::string& payment, const Product& product, Moment now);

}  // namespace backend

#include "../Events.h"

namespace backend {

namespace {

// For a time the bank sells the harvest in place of its usual packs: more coins for the same money.

struct Pack {
  const char* product;
  double price;
  int64_t usual;  // what the bank gives for this price otherwise
  int packs;      // of collection cards
};
constexpr int more = 60;  // percent
constexpr Pack packs[] = {{"harvest_6", 99.99, 12'500'000, 12}, {"harvest_5", 49.99, 5'000'000, 5},
                          {"harvest_4", 19.99, 1'800'000, 2},   {"harvest_3", 9.99, 750'000, 1},
                          {"harvest_2", 4.99, 300'000, 0},      {"harvest_1", 1.99, 100'000, 0}};

Json::Object Begin(const Playing&) { return {{"isSocial", false}}; }

Json::Object Describe(const Playing&, const Json& state) {
  Json::Array purchases;
  for (const Pack& pack : packs) purchases.push_back(pack.product);
  return {{"name", "Classic"}, {"purchases", purchases}, {"isSocial", state["isSocial"]}};
}

const TimedEvent sale{"customSale", Begin, Describe};

// A payment that ends after the sale still gives what was on its card.
Product ProductOf(const Pack& pack) {
  Json::Object card{{"coins", pack.usual * (100 + more) / 100},
                    {"oldCoins", pack.usual},
                    {"plusPercentage", more},
                    {"show_window", true}};
  if (pack.packs > 0) card["collectionPacks"] = pack.packs;
  if (&pack == &packs[0]) card["isBestValue"] = true;
  if (&pack == &packs[3]) card["isMostPopular"] = true;
  return {.id = pack.product, .price = pack.price, .card = card, .isForSales = true};
}

const Products products{ProductOf(packs[0]), ProductOf(packs[1]), ProductOf(packs[2]),
                        ProductOf(packs[3]), ProductOf(packs[4]), ProductOf(packs[5])};
const Commands commands{{"eventSale.configuration", [](Call& call) { return sale.Reply(call); }}};

}  // namespace

}  // namespace backend

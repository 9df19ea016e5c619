#include <iterator>

#include "../Events.h"
#include "Reminders.h"

namespace backend {

namespace {

// Three packs of coins, each with a larger discount, which open one after the other. The event's state holds
// how many are "bought". A tester may let somebody be "buying" the open one on another device.

struct Card {
  const char* product;
  double price;
  int64_t coins;
  int discount;
};
constexpr Card cards[] = {{"discount_1", 1.99, 120'000, 20},
                          {"discount_2", 4.99, 420'000, 40},
                          {"discount_3", 9.99, 1'200'000, 60}};

Json::Object Begin(const Playing&) { return {{"bought", 0}}; }

Json::Object Describe(const Playing&, const Json& state) {
  const char* const open = state["buying"].Truth() ? "buying" : "open";
  Json::Array purchases;
  for (const Card& card : cards) {
    const int64_t next = state["bought"].Integer(), index = int64_t(purchases.size());
    purchases.push_back(Json::Object{{"productId", card.product},
                                     {"discount", card.discount},
                                     {"money", card.coins},
                                     {"status", index < next    ? "bought"
                                                : index == next ? open
                                                                : "closed"}});
  }
  return {{"name", "Classic"}, {"purchases", purchases}};
}

const TimedEvent discount{"discount", Begin, Describe};

// A payment that ends after the event still gives its coins. One that was left open, of a card that was
// bought since, opens nothing.
Json::Object OpenNext(Purchase& purchase) {
  Json* const state = discount.Find(purchase);
  const int64_t next = state ? (*state)["bought"].Integer() : std::ssize(cards);
  if (next < std::ssize(cards) && purchase.card["productId"] == cards[next].product)
    (*state)["bought"] = next + 1;
  return {};
}

Product ProductOf(const Card& card) {
  return {.id = card.product,
          .price = card.price,
          .card = {{"coins", card.coins}, {"plusPercentage", card.discount}, {"show_window", true}},
          .give = OpenNext};
}

Json::Object Reply(Call& call) { return discount.Reply(call); }

const Products products{cards, ProductOf};
const Reminders reminders{
    {"risingdiscount_reminder",
     {"The drawers close soon (money_bag)", "The best discount is still waiting in one."},
     {"Скидки скоро закончатся (money_bag)", "Лучшая ещё ждёт вас."}}};
const Commands commands{{"eventDiscount.configuration", Reply}, {"eventDiscount.startBuy", Reply}};

}  // namespace

}  // namespace backend

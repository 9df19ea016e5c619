#include "../Events.h"
#include "../Rewards.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

namespace {

// Packs of coins with a booster, of which there are fewer from hour to hour. The event's state counts by the
// product's id how many the player has bought.

struct Pack {
  const char* product;
  double price;
  int64_t coins;
  int percentage;
  int64_t boosterSeconds;
};
constexpr Pack packs[] = {{"friday_1", 1.99, 150'000, 50, 14'400},
                          {"friday_2", 4.99, 540'000, 80, 28'800},
                          {"friday_3", 9.99, 1'500'000, 100, 86'400}};

Json::Object Begin(const Playing&) { return {{"friday_1", 0}, {"friday_2", 0}, {"friday_3", 0}}; }

// T are the seconds that are left, R the packs that were bought.
Json::Object Describe(const Playing&, const Json& state) {
  Json::Array descriptions;
  for (const Pack& pack : packs)
    descriptions.push_back(Json::Object{{"productId", pack.product},
                                        {"rewardX2Exp", pack.boosterSeconds},
                                        {"quantityPurchases", state[pack.product]},
                                        {"formulaQuantity", "T/1000+10-R"}});
  return {{"packs", descriptions}};
}

const TimedEvent friday{"friday", Begin, Describe};

// A payment that ends after the event still gives its goods.
Json::Object Sell(Purchase& purchase) {
  for (const Pack& pack : packs) {
    if (purchase.card["productId"] != pack.product) continue;
    Grant(purchase.player,
          Json::Object{{"booster", Json::Object{{"duration", pack.boosterSeconds}, {"xp", 2}}}},
          purchase.now);
    if (Json* const state = friday.Find(purchase)) (*state)[pack.product] += 1;
  }
  return {};
}

Product ProductOf(const Pack& pack) {
  return {.id = pack.product,
          .price = pack.price,
          .card = {{"coins", pack.coins}, {"plusPercentage", pack.percentage}, {"show_window", true}},
          .give = Sell};
}

const Products products{packs, ProductOf};
const Commands commands{{"eventFriday.configuration", [](Call& call) { return friday.Reply(call); }}};
const Reminders reminders{{"blackfriday_endingsoon_reminder",
                           {"The shelves are nearly empty (alarm_clock)", "Black Friday is almost over."},
                           {"Полки почти пусты (alarm_clock)", "Чёрная пятница вот-вот закончится."}}};

}  // namespace

}  // namespace backend

#include <algorithm>

#include "../Game.h"
#include "../Shop.h"
#include "../slots/SpinListener.h"

namespace backend {

// Offers: coins for less, at moments at which players like to hear of them. The player's record has, in
// "offers", how often they have spun ("spins"), on which day each offer was last seen ("shown"), which one
// the game knows of and may yet show ("told"), and when the one for new players ends ("starterEnd").

static const Products products{
    {.id = "promo_daily_1",
     .price = 1.99,
     .card = {{"coins", 250'000}, {"oldCoins", 100'000}, {"plusPercentage", 150}, {"show_window", true}}},
    {.id = "promo_daily_2",
     .price = 4.99,
     .card = {{"coins", 800'000},
              {"oldCoins", 300'000},
              {"plusPercentage", 167},
              {"collectionPacks", 1},
              {"show_window", true}}},
    {.id = "promo_daily_3",
     .price = 9.99,
     .card = {{"coins", 2'250'000},
              {"oldCoins", 750'000},
              {"plusPercentage", 200},
              {"collectionPacks", 3},
              {"show_window", true}}},
    {.id = "promo_level",
     .price = 2.99,
     .card = {{"coins", 450'000},
              {"oldCoins", 150'000},
              {"plusPercentage", 200},
              {"collectionPacks", 1},
              {"show_window", true}}},
    {.id = "promo_no_coins",
     .price = 0.99,
     .card = {{"coins", 120'000}, {"oldCoins", 50'000}, {"plusPercentage", 140}, {"show_window", true}}},
    {.id = "promo_starter",
     .price = 2.99,
     .card = {{"coins", 750'000},
              {"oldCoins", 150'000},
              {"plusPercentage", 400},
              {"collectionPacks", 5},
              {"show_window", true}}}};

namespace {

struct Offer {
  std::string event;
  int id;
  const char* graphics;  // a look of its own
  std::vector<std::string> products;
};

}  // namespace

// Each once a day.
static const std::vector<Offer> offers{
    {"login", 1, "Daily", {"promo_daily_1", "promo_daily_2", "promo_daily_3"}},
    {"level_up", 2, "Level", {"promo_level"}},
    {"no_coins", 3, "Rescue", {"promo_no_coins"}}};

static Json::Object Describe(const Offer& offer, Moment endIn = -1) {
  Json::Array purchases;
  for (const std::string& id : offer.products) purchases.push_back(Products::CardOf(Products::Get(id)));
  return {{"promos",
           Json::Array{Json::Object{
               {"id", offer.id}, {"graphics", offer.graphics}, {"endIn", endIn}, {"purchases", purchases}}}}};
}

static void CountSpin(SpinOutcome& outcome) {
  if (!outcome.isPick) outcome.call.player.record["offers"]["spins"] += 1;
}
static const SpinListener listener(CountSpin);

// Nobody is offered anything before they have had their fun.
static bool IsNew(const Call& call) {
  constexpr int64_t spinsInPeace = 25;
  return call.player.record["offers"]["spins"].Integer() < spinsInPeace;
}

// A level that opens a slot has a window for it already, and nobody wants to close two in a row.
static bool OpensSlot(const Call& call) {
  return std::ranges::any_of(call.game.slots,
                             [&](const auto& slot) { return slot.second.level == call.player.Level(); });
}

static bool HasBought(const Player& player, const std::string& productId) {
  return std::ranges::any_of(player.record["purchases"].Members(),
                             [&](const auto& given) { return given.second["productId"] == productId; });
}

// Once in a player's life, for a day.
static const Offer starter{"starter_promo", 10, "Starter", {"promo_starter"}};

static Moment SecondsOfStarter(Call& call) {
  if (HasBought(call.player, starter.products[0])) return 0;
  return SecondsUntil(call.player.record["offers"]["starterEnd"], call.now, day);
}

static Json::Object FindTimedPromos(Call& call) {
  if (call.arguments["event"] != starter.event || IsNew(call)) return {};
  Json& end = call.player.record["offers"]["starterEnd"];
  if (end.IsNull()) end = call.now + day;
  const Moment secondsLeft = SecondsOfStarter(call);
  if (secondsLeft == 0) return {};
  return Describe(starter, secondsLeft);
}

static Json::Object FindPromos(Call& call) {
  const auto offer = std::ranges::find(offers, call.arguments["event"].Text(), &Offer::event);
  if (offer == offers.end() || IsNew(call)) return {};
  if (offer->event == "login" && SecondsOfStarter(call) > 0) return {};  // one at a start is enough
  if (offer->event == "level_up" && OpensSlot(call)) return {};
  Json& state = call.player.record["offers"];
  if (state["shown"][offer->event] == call.now / day) return {};
  state["told"] = offer->event;
  return Describe(*offer);
}

// An offer that has to give way to another window is told again.
static Json::Object NoteWindow(Call& call) {
  if (call.arguments["window"] != "PromosWindow" || call.arguments["action"] != "open") return {};
  Json& state = call.player.record["offers"];
  if (!state["told"].IsNull()) state["shown"][state["told"].Text()] = call.now / day;
  state.Remove("told");
  return {};
}

static const Commands commands{{"purchase.promos", FindPromos},
                               {"purchase.promosTimer", FindTimedPromos},
                               {"systemCommands.trackWindowAction", NoteWindow}};

}  // namespace backend

/*
 * Runs a sale in which the player goes through a fixed chain of boxes, one after the other. A free
 * box is taken by Claim and a paid one by Sell once its payment is through; both hand out the
 * goods with GiveReward and then let Take move the event's state on. The coins of a paid box come
 * from its product, so Sell leaves them out. Gold gathers in a jar, and each full one becomes a
 * game of card_pick.
 */
#include "../Events.h"
#include "../Rewards.h"
#include "CardPick.h"
#include "QuestBooster.h"
#include "Reminders.h"

namespace backend {

namespace {

// A chain of boxes, of which only the first can be taken: some for nothing, some for money. The event's state
// holds how many are "taken", and the "gold" that they have brought.

struct Card {
  const char* product;  // none for a free one
  double price;
  int64_t coins, gold;
  // Zero seconds mean no booster, whatever the multiplier says.
  int64_t multiplier = 0, seconds = 0;  // of its booster
};
// The order matters: "taken" is an index into this chain, and the products below name their boxes
// by position. A box put in between shifts both, also for players who are halfway through.
constexpr Card chain[] = {{"", 0, 1'000, 20},
                          {"endless_1", 0.99, 60'000, 50, 2, 600},
                          {"", 0, 3'000, 10},
                          {"", 0, 5'000, 20},
                          {"endless_2", 1.99, 150'000, 60},
                          {"", 0, 0, 20, 2, 1800},
                          {"", 0, 10'000, 20},
                          {"endless_3", 4.99, 500'000, 100, 3, 1800},
                          {"", 0, 20'000, 20},
                          {"", 0, 30'000, 30},
                          {"endless_4", 9.99, 1'200'000, 100, 4, 3600},
                          {"", 0, 100'000, 50}};
constexpr int64_t goldForGame = 100;

// Null once the whole chain is taken. The pointer leads into the chain itself, which Take relies
// on.
const Card* FirstOf(const Json& state) {
  const auto taken = size_t(state["taken"].Integer());
  return taken < std::size(chain) ? &chain[taken] : nullptr;
}

Json::Object RewardOf(const Card& card) {
  Json::Object reward{{"coins", card.coins}, {"prizeGold", card.gold}};
  if (card.seconds > 0) reward["booster"] = Json::Object{{"duration", card.seconds}, {"xp", card.multiplier}};
  return reward;
}

Json::Object Begin(const Playing&) { return {{"taken", 0}, {"gold", 0}}; }

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array cards;
  // Boxes already taken are left out, so the first in the list is the one that can be had now;
  // after the last box the list is empty.
  for (auto card = size_t(state["taken"].Integer()); card < std::size(chain); ++card) {
    const bool isFree = chain[card].price == 0;
    Json::Object description{{"free", isFree}, {"reward", RewardOf(chain[card])}};
    if (!isFree) description["productId"] = chain[card].product;
    cards.push_back(description);
  }
  return {{"eventName", "Classic"},
          {"cards", cards},
          {"prizeGoldGoal", goldForGame},
          {"prizeGoldUser", state["gold"]},
          {"additionalGames", card_pick::GamesOf(who.player)}};
}

const TimedEvent endlessSale{"endlessSale", Begin, Describe};

void Take(const Playing& who, Json& state, const Card& card) {
  int64_t gold = state["gold"].Integer() + card.gold;
  // What is left over stays in the jar: 50 and a box of 60 make one game and leave 10. The first
  // four boxes bring 20 + 50 + 10 + 20, just one game.
  for (; gold >= goldForGame; gold -= goldForGame) card_pick::AddGame(who.player);
  state["gold"] = gold;
  // Compares addresses, so the card must be the chain's own element and not a copy. A box paid for
  // twice or out of turn gives its gold, but doesn't move the chain.
  if (FirstOf(state) == &card) state["taken"] += 1;
}

void GiveReward(const Playing& who, const Card& card, Json::Object reward) {
  // The booster is taken out of the reward here, so that Grant doesn't see it as well. Elsewhere
  // it stays in, as erase runs for Cobbleton alone.
  if (who.game.project == Project::Cobbleton && reward.erase("booster") > 0)
    quest_map::GiveBooster(who.player, {card.multiplier, card.seconds, "endless_sale"});
  Grant(who.player, reward, who.now);
}

Json::Object Reply(Call& call) { return endlessSale.Reply(call); }

Json::Object Claim(Call& call) {
  Json& state = endlessSale.Require(call);
  const Card* const card = FirstOf(state);
  // A paid box at the front blocks the free ones behind it until it is bought.
  if (!card || card->price > 0) throw CommandError(WrongRequest, "There is nothing for free");
  GiveReward(call, *card, RewardOf(*card));
  Take(call, state, *card);
  return Reply(call);
}

// A payment that ends after the event still gives its goods, and fills the jar as it was.
Json::Object Sell(Purchase& purchase) {
  for (const Card& card : chain) {
    if (purchase.card["productId"] != card.product) continue;
    Json::Object rest = RewardOf(card);
    rest.erase("coins");  // which its product gives
    GiveReward(purchase, card, rest);
    Json* const state = endlessSale.FindForPaid(purchase);
    // Stands in when there is no state: the gold falls into an empty jar that is then dropped. The
    // 100 of "endless_3" still make a game, the 50 of "endless_1" don't.
    Json unknown = Begin(purchase);
    Take(purchase, state ? *state : unknown, card);
  }
  return {};
}

Product ProductOf(const Card& card) {
  return {.id = card.product, .price = card.price, .card = {{"coins", card.coins}}, .give = Sell};
}

// These are the positions of the boxes with a price; a new one must be added here to be sold.
const Products products{ProductOf(chain[1]), ProductOf(chain[4]), ProductOf(chain[7]), ProductOf(chain[10])};
const Commands commands{{"eventEndlessSale.config", Reply}, {"eventEndlessSale.claimReward", Claim}};
const Reminders reminders{
    {"endless_sale_endingsoon_reminder",
     {"The belt stops soon (alarm_clock)", "The next boxes of sweets are still on it."},
     {"Лента скоро остановится (alarm_clock)", "На ней ещё едут коробки со сладостями."}},
    {"endless_sale_everyday_reminder",
     {"A box for free? (wrapped_present)", "Look what rolls on in the sweet factory today."},
     {"Коробка даром? (wrapped_present)", "Посмотрите, что сегодня едет на фабрике сладостей."}}};

}  // namespace

}  // namespace backend

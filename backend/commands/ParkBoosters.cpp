#include <algorithm>
#include <string_view>
#include <utility>

#include "../Game.h"
#include "../Shop.h"
#include "Park.h"

namespace backend::park {

static const OnlyIn projects{Project::Duskwater};

// Magnets for the crane: one that lies on a quest lets its end bring more. Packs of the bank bring them.
//
// record["park"]["boosters"] is how many the player has, and "boosted" holds the numbers of the quests on
// which one lies.

namespace {

constexpr int availableFromLevel = 2;

struct Gift {
  std::string_view product;
  int boosters;
};
constexpr Gift gifts[] = {{"coins_1", 1},   {"coins_first", 2}, {"coins_2", 2},   {"coins_3", 3},
                          {"coins_4", 5},   {"coins_5", 8},     {"coins_6", 12},  {"harvest_1", 1},
                          {"harvest_2", 2}, {"harvest_3", 3},   {"harvest_4", 5}, {"harvest_5", 8},
                          {"harvest_6", 12}};

// Rewards are the same in all games, but here is no album for packs of cards: each is a magnet. And nothing
// else at the canal starts what multiplies the experience.
void TakeRewards(Player& player, Moment now) {
  if (const int64_t packs = std::as_const(player.record)["collectionPacks"].Integer(); packs > 0) {
    player.record["park"]["boosters"] += packs;
    player.record.Remove("collectionPacks");
  }
  const Json waiting = std::as_const(player.record)["waitingBoosters"];
  if (waiting.IsNull()) return;
  for (const int multiplier : {2, 3, 4, 5, 8})
    if (const int64_t seconds = waiting["x" + std::to_string(multiplier)].Integer(); seconds > 0)
      player.Boost(multiplier, seconds, now);
  player.record.Remove("waitingBoosters");
}

Json::Object DescribeBoosters(Call& call) {
  TakeRewards(call.player, call.now);
  const Json& state = std::as_const(call.player.record)["park"];
  return {{"availableBusters", state["boosters"].Integer()}, {"activeInQuests", state["boosted"].Items()}};
}

Json::Object Configure(Call& call) {
  Json::Array cards;
  for (const auto& [product, boosters] : gifts)
    cards.push_back(Json::Object{{"productId", std::string(product)}, {"boosters", boosters}});
  return {{"bankCards", cards}, {"info", DescribeBoosters(call)}, {"availableFromLevel", availableFromLevel}};
}

// The client knows of a quest before the last one's place is its own. One that is done takes nothing more.
bool IsPlayed(const Player& player, int64_t quest) {
  const auto holds = [quest](const auto& slot) {
    return slot.second["id"] == quest && !slot.second["finished"].Truth();
  };
  const Json& state = player.record["park"];
  return std::ranges::any_of(state["quests"].Members(), holds) ||
         std::ranges::any_of(state["next"].Members(), holds);
}

Json::Object Attach(Call& call) {
  Player& player = call.player;
  const int64_t quest = call.arguments["questId"].Integer();
  if (!IsPlayed(player, quest)) throw CommandError(WrongRequest, "No such quest");
  if (player.Level() < availableFromLevel) throw CommandError(WrongRequest, "Too low a level");
  Json& state = player.record["park"];
  if (std::ranges::count(std::as_const(state)["boosted"].Items(), Json(quest)) > 0)
    throw CommandError(WrongRequest, "The quest has a booster");
  if (state["boosters"].Integer() < 1) throw CommandError(WrongRequest, "No boosters");
  state["boosters"] += -1;
  state["boosted"].Add(quest);
  return DescribeBoosters(call);
}

void GiveWithPack(Purchase& purchase) {
  const auto gift = std::ranges::find(gifts, purchase.card["productId"].Text(), &Gift::product);
  if (gift != std::end(gifts)) purchase.player.record["park"]["boosters"] += gift->boosters;
  TakeRewards(purchase.player, purchase.now);
}

// The bank's packs bring the magnets that the table says.
void TakeCardsOut(Json& card, const Playing&, const Product&, bool) { card.Remove("collectionPacks"); }

const BankItems inBank(TakeCardsOut);
const PurchaseListener purchases(GiveWithPack);
const SpinListener spins([](SpinOutcome& outcome) { TakeRewards(outcome.call.player, outcome.call.now); });
const Commands commands{
    {"booster.config", Configure}, {"booster.attach", Attach}, {"booster.info", DescribeBoosters}};

}  // namespace

bool TakeBooster(Player& player, int64_t quest) {
  if (std::as_const(player.record)["park"]["boosted"].IsNull()) return false;
  Json& boosted = player.record["park"]["boosted"];
  Json::Array others = std::as_const(boosted).Items();
  const bool isBoosted = std::erase(others, Json(quest)) > 0;
  boosted = std::move(others);
  return isBoosted;
}

}  // namespace backend::park

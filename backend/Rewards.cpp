/*
 * Turns rewards into changes of a player's record. Grant reads a reward's JSON by its known names
 * and pays each part; the helpers above it put boosters aside and lengthen bonuses that run for a
 * time. Item objects enter themselves in a shared list as they are built, and Grant and the
 * "user.inventory" command look them up there.
 */
#include "Rewards.h"

#include <algorithm>
#include <vector>

#include "Game.h"

namespace backend {

namespace {

// Filled before main() begins, and never changed after.
std::vector<const Item*>& Items() {
  // Items are built as statics of other files, in no fixed order; the first of them to call this
  // creates the list.
  static std::vector<const Item*> items;
  return items;
}

std::string KeyOf(int64_t id) { return std::to_string(id); }

void PutAside(Player& player, int64_t multiplier, int64_t seconds) {
  player.record["waitingBoosters"]["x" + std::to_string(multiplier)] += seconds;
}

// Adds to time that still runs, else starts from now: with now 1500 and 600 seconds, an end of
// 2000 becomes 2600, and one of 1000 becomes 2100.
void Prolong(Json& until, int64_t seconds, Moment now) { until = std::max(until.Integer(), now) + seconds; }

Json::Object ListItems(Call& call) {
  Json::Array items;
  for (const Item* item : Items())
    items.push_back(
        Json::Object{{"id", item->id}, {"amount", item->CountOf(call.player)}, {"name", item->name}});
  return {{"items", items}};
}

const Commands commands{{"user.inventory", ListItems}};

}  // namespace

void Grant(Player& player, const Json& reward, Moment now) {
  player.Pay(reward["coins"].Integer() + reward["money"].Integer());
  player.Add("collectionPacks", reward["collectionPacks"].Integer());
  player.Add("wheelUpgrades", reward["upgrades"].Integer());
  for (const int multiplier : {2, 3, 4, 5, 8})
    if (const int64_t seconds = reward["x" + std::to_string(multiplier) + "Exp"].Integer(); seconds > 0)
      PutAside(player, multiplier, seconds);
  // The multiplier is "xp", failing that "type", failing that 2.
  if (const Json& booster = reward["booster"]; !booster.IsNull())
    PutAside(player, booster["xp"].Integer(booster["type"].Integer(2)), booster["duration"].Integer());
  if (const int64_t seconds = reward["x2HourlyBonus"].Integer(); seconds > 0)
    Prolong(player.record["hourlyBonus"]["x2Until"], seconds, now);
  if (const int64_t seconds = reward["vipDuration"].Integer(); seconds > 0)
    Prolong(player.record["vip"]["until"], seconds, now);
  for (const Json& price : reward["inventories"].Items()) {
    // A number that no Item has is passed over, and the rest is still given.
    const auto item = std::ranges::find(Items(), int(price["currency"].Integer()), &Item::id);
    if (item != Items().end()) (*item)->Add(player, price["value"].Integer());
  }
}

void StartBooster(const Game& game, Player& player, int multiplier, Moment seconds, Moment now) {
  if (game.project == Project::Cobbleton)
    PutAside(player, multiplier, seconds);
  else
    player.Boost(multiplier, seconds, now);
}

void GiveLater(Player& player, int64_t coins, const char* english, const char* russian) {
  Json& gift = player.record["adminBonus"];
  gift["money"] += coins;
  // Coins of several gifts add up, but the first message stays.
  if (gift["message"].Text().empty()) gift["message"] = player.IsRussian() ? russian : english;
}

Item::Item(int id, std::string name) : id(id), name(std::move(name)) { Items().push_back(this); }
int64_t Item::CountOf(const Player& player) const { return player.record["items"][KeyOf(id)].Integer(); }
void Item::Add(Player& player, int64_t count) const {
  player.record["items"][KeyOf(id)] = CountOf(player) + count;
}
bool Item::Take(Player& player, int64_t count) const {
  // A negative count would add items through Add below.
  if (count < 0 || CountOf(player) < count) return false;
  Add(player, -count);
  return true;
}

}  // namespace backend

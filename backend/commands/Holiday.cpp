#include "Holiday.h"

#include <algorithm>
#include <array>
#include <vector>

#include "../Rewards.h"
#include "Reminders.h"

namespace backend {

namespace {

// A ring of ice floes, over which a die leads from prize to prize to a chest, and a small slot whose spins
// bring coins, dice and more. The event's state holds the board's "level" and the "position" on it, the
// "dices", the "spins" of each tab by its number from 1 and how many of them were "bought", when the next
// free one is there ("freeSpinAt"), and the "unit" in which coins are counted: it stays the same while the
// event runs. A tester may choose the "nextRoll".

constexpr int floes = 11, start = 0, chest = floes - 1;
constexpr int64_t unitsInChest = 4;  // and one more for each of the board's levels
constexpr int64_t unitsOfSpin = 6;   // that wasn't played; one that is brings a little more
constexpr Moment secondsToFreeSpin = 4 * 3600;

// In units of coins where they are coins. Each level begins elsewhere in this row.
struct Prize {
  const char* type;
  int64_t amount;
};
constexpr std::array<Prize, floes - 2> prizes{{{"coins", 2},
                                               {"empty", 0},
                                               {"dice", 1},
                                               {"coins", 4},
                                               {"coins", 3},
                                               {"empty", 0},
                                               {"coins", 6},
                                               {"dice", 1},
                                               {"coins", 5}}};
Prize PrizeAt(int64_t cell, int64_t level) {
  if (cell == start || cell == chest) return {"empty", 0};
  return prizes[size_t(cell - 1 + (level - 1) * 2) % prizes.size()];
}

// What the reels can stop on, by the names that clients know.
struct Icon {
  const char* id;
  const char* reward;  // by Grant's names; the board itself gives dice
  int64_t amount;
  int weight;
};
constexpr Icon icons[] = {{"coins_1", "coins", 1, 24},
                          {"coins_2", "coins", 2, 14},
                          {"coins_3", "coins", 5, 5},
                          {"collection_packs_1", "collectionPacks", 1, 8},
                          {"collection_packs_2", "collectionPacks", 2, 4},
                          {"collection_packs_3", "collectionPacks", 3, 2},
                          {"dice_1", "dice", 1, 16},
                          {"dice_2", "dice", 2, 8},
                          {"dice_3", "dice", 3, 4},
                          {"x2Exp_1", "x2Exp", 300, 8},
                          {"x2Exp_2", "x2Exp", 600, 5},
                          {"x2Exp_3", "x2Exp", 1200, 2},
                          {"fw_upgrades_1", "upgrades", 1, 8},
                          {"fw_upgrades_2", "upgrades", 2, 4},
                          {"fw_upgrades_3", "upgrades", 3, 2}};
// The fair alone has cards and double experience for it, the others a wheel that is upgraded.
std::vector<Icon> IconsIn(Project project) {
  std::vector<Icon> found;
  for (const Icon& icon : icons) {
    const std::string_view reward = icon.reward;
    const bool isForAll = reward == "coins" || reward == "dice";
    if (isForAll || (reward == "upgrades") == (project != Project::Velmora)) found.push_back(icon);
  }
  return found;
}
int64_t AmountOf(const Icon& icon, const Json& state) {
  return icon.amount * (std::string_view(icon.reward) == "coins" ? state["unit"].Integer() : 1);
}

// With their coins, the spins that are sold are worth at least what the bank gives for the price.
struct Tab {
  int64_t factor;
  const char* product;
  double price;
  int64_t coins;
};
constexpr Tab tabs[] = {
    {1, "event_1", 0.99, 40'000}, {5, "event_2", 2.99, 90'000}, {10, "event_3", 4.99, 180'000}};
constexpr int64_t spinsSold = 5;

Json::Object Begin(const Playing& who) {
  return {{"level", 1},
          {"position", start},
          {"dices", 1 + std::exchange(who.player.record["waitingDice"], Json()).Integer()},
          {"spins", Json::Object{{"1", 2}, {"2", 0}, {"3", 0}}},
          {"freeSpinAt", who.now},
          {"unit", UsualBetAt(who.player.Level())}};
}

int64_t ChestOf(const Json& state) {
  return state["unit"].Integer() * (unitsInChest + state["level"].Integer());
}

Json::Object DescribeBoard(const Json& state) {
  Json::Array cells;
  for (int cell = 0; cell < floes; ++cell) {
    const Prize prize = PrizeAt(cell, state["level"].Integer());
    const bool isCoins = std::string_view(prize.type) == "coins";
    cells.push_back(Json::Object{{"type", prize.type},
                                 {"amount", prize.amount * (isCoins ? state["unit"].Integer() : 1)}});
  }
  return {{"level", state["level"]},
          {"position", state["position"]},
          {"dices", state["dices"]},
          {"rewardInChest", ChestOf(state)},
          {"map", cells}};
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Object paytable;
  for (const Icon& icon : IconsIn(who.game.project)) paytable[icon.id] = AmountOf(icon, state);
  Json::Array multipliers;
  for (size_t i = 0; i < std::size(tabs); ++i)
    multipliers.push_back(Json::Object{
        {"multiplier", tabs[i].factor},
        {"spins", state["spins"][std::to_string(i + 1)]},
        {"purchase",
         Json::Object{{"productId", tabs[i].product}, {"price", tabs[i].price}, {"spins", spinsSold}}}});
  return {{"event", "Frostfair"},
          {"timeToFreeSpin", std::max<Moment>(state["freeSpinAt"].Integer() - who.now, 0)},
          {"map", DescribeBoard(state)},
          {"paytable", paytable},
          {"multipliers", multipliers}};
}

// Never more than what they would have brought in that run, of which the last state is known.
int64_t WorthOfSpins(const Playing& who, const Json& state, const Tab& tab, int64_t spins) {
  return spins * unitsOfSpin * tab.factor * state["unit"].Integer(UsualBetAt(who.player.Level()));
}

// Spins that were bought and not played are given in coins.
void GiveUnusedSpins(const Playing& who, Json& state) {
  int64_t coins = 0;
  for (size_t i = 0; i < std::size(tabs); ++i) {
    const std::string tab = std::to_string(i + 1);
    const int64_t bought = std::exchange(state["bought"][tab], Json()).Integer();
    state["spins"][tab] -= bought;
    coins += WorthOfSpins(who, state, tabs[i], bought);
  }
  if (coins > 0)
    GiveLater(who.player, coins, "For the spins that the ice has left you",
              "За спины, которые не доиграли на льду");
}

const TimedEvent holiday{"holiday", Begin, Describe, "endIn", GiveUnusedSpins};

Json::Object Reply(Call& call) {
  if (Json* const state = holiday.Find(call))
    SecondsUntil((*state)["freeSpinAt"], call.now, secondsToFreeSpin);
  Json::Object reply = holiday.Reply(call);
  if (auto configuration = reply.extract("config")) {
    configuration.key() = "configuration";
    reply.insert(std::move(configuration));
  }
  return reply;
}

void Take(Json& number, const char* otherwise) {
  if (number.Integer() < 1) throw CommandError(WrongRequest, otherwise);
  number -= 1;
}

Icon DrawIcon(Game& game) {
  const std::vector<Icon> icons = IconsIn(game.project);
  int sum = 0;
  for (const Icon& icon : icons) sum += icon.weight;
  int drawn = Draw(game.random, sum);
  const auto isDrawn = [&](const Icon& icon) { return (drawn -= icon.weight) < 0; };
  return *std::ranges::find_if(icons, isDrawn);
}

// The "multiplier" is the number of the tab.
Json::Object Spin(Call& call) {
  Json& state = holiday.Require(call);
  const int64_t tab = call.arguments["multiplier"].Integer();
  if (tab < 1 || tab > std::ssize(tabs)) throw CommandError(WrongRequest, "There is no such tab");
  Json &left = state["spins"][std::to_string(tab)], &bought = state["bought"][std::to_string(tab)];
  Take(left, "No spins left");
  bought = std::min(bought.Integer(), left.Integer());  // those that cost nothing go first
  Json::Array reward;
  for (int reel = 0; reel < 3; ++reel) {
    const Icon icon = DrawIcon(call.game);
    const int64_t amount = AmountOf(icon, state) * tabs[tab - 1].factor;
    reward.push_back(Json::Object{{"icon", icon.id}, {"amount", amount}});
    if (std::string_view(icon.reward) == "dice") state["dices"] += amount;
    Grant(call.player, Json::Object{{icon.reward, amount}}, call.now);
  }
  return {{"reward", reward}};
}

// Who asks again because an answer was lost gets no second one.
Json::Object CollectSpin(Call& call) {
  Json& state = holiday.Require(call);
  if (SecondsUntil(state["freeSpinAt"], call.now, secondsToFreeSpin) > 0) return {};
  state["freeSpinAt"] = call.now + secondsToFreeSpin;
  state["spins"]["1"] += 1;
  return {};
}

int TakeRoll(Json& state, Random& random) {
  const int64_t wished = std::as_const(state)["nextRoll"].Integer();
  state.Remove("nextRoll");
  return wished >= 1 && wished <= 6 ? int(wished) : Draw(random, 6) + 1;
}

// The chest waits for everybody, however far the die would lead beyond it.
Json::Object RollDie(Call& call) {
  Json& state = holiday.Require(call);
  Take(state["dices"], "No dice left");
  const int steps = TakeRoll(state, call.game.random);
  const int64_t level = state["level"].Integer();
  const int64_t position = std::min<int64_t>(state["position"].Integer() + steps, chest);
  const bool isChest = position == chest;
  const Prize prize = PrizeAt(position, level);
  const int64_t chestReward = isChest ? ChestOf(state) : 0;
  const int64_t dice = std::string_view(prize.type) == "dice" ? prize.amount : 0;
  const int64_t money = std::string_view(prize.type) == "coins" ? prize.amount * state["unit"].Integer() : 0;
  call.player.Pay(money + chestReward);
  state["dices"] += dice;
  state["position"] = isChest ? start : position;
  if (isChest) state["level"] = level + 1;
  return {{"response", Json::Object{{"steps", steps},
                                    {"position", position},
                                    {"money", money},
                                    {"dice", dice},
                                    {"chestReward", chestReward},
                                    {"level", state["level"]}}}};
}

// What was paid when the event had passed is given in coins.
template <int tab>
Json::Object GiveSpins(Purchase& purchase) {
  if (Json* const state = holiday.Find(purchase)) {
    (*state)["spins"][std::to_string(tab)] += spinsSold;
    (*state)["bought"][std::to_string(tab)] += spinsSold;
    return {};
  }
  const Json* const last = holiday.FindLast(purchase);
  const int64_t coins = WorthOfSpins(purchase, last ? *last : Json(), tabs[tab - 1], spinsSold);
  purchase.player.Pay(coins);
  return {{"coins", coins}};
}

template <int tab>
Product Sell() {
  const Tab& sold = tabs[tab - 1];
  return {.id = sold.product,
          .price = sold.price,
          .card = {{"coins", sold.coins}, {"show_window", true}},
          .give = GiveSpins<tab>};
}

const Products products{Sell<1>(), Sell<2>(), Sell<3>()};
const Commands commands{{"event.configuration", Reply},
                        {"event.spin", Spin},
                        {"event.collectSpin", CollectSpin},
                        {"event.rollDie", RollDie}};
const Reminders reminders{
    {"he_free_spin_reminder",
     {"The tea is ready (snowflake)", "A free spin waits for you at the tea house on the ice."},
     {"Чай готов (snowflake)", "В чайном домике на льду вас ждёт фриспин."}},
    {"he_spins_left_reminder",
     {"The ice melts soon (snowflake)", "You still have spins at the Frostfair."},
     {"Скоро лёд растает (snowflake)", "У вас ещё есть спины на Ледяной ярмарке."}},
    {"he_spins_left_reminder",
     {"The ice is getting thin (snowflake)", "Use your last spins before the Frostfair is over!"},
     {"Лёд уже тонкий (snowflake)", "Используйте последние спины, пока ярмарка не закрылась!"}},
    {"he_dices_reminder",
     {"The penguin is waiting (penguin)", "You still have dice. A throw, and the sledge slides on!"},
     {"Пингвин заждался (penguin)", "У вас ещё есть кубики. Бросьте, и санки поедут дальше!"}}};

}  // namespace

void AddDice(const Playing& who, int64_t count) {
  if (count <= 0) return;
  Json* const state = holiday.Find(who);
  (state ? (*state)["dices"] : who.player.record["waitingDice"]) += count;
}

}  // namespace backend

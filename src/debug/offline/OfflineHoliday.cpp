/*
 * Plays the server of a board event with dice, spins and a shop. One Holiday keeps the counters
 * that the handlers share: configuration requests step the board through its states, spins and die
 * rolls move their own counters, and purchases add spins through a signal from the shop. Prizes
 * are only reported in the replies; no balance is changed here.
 */
#include <algorithm>
#include <iterator>

#include "app/features/Countdown.h"
#include "app/services/Projects.h"
#include "app/shop/IPurchases.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// A small server: the board goes through four states, a die through three rolls, and a free spin comes each
// minute.
constexpr int cells = 11, states = 4;
// Seconds until the next free spin, normally and after a purchase.
constexpr double betweenFreeSpins = 60, afterPurchase = 30;
struct Tab {
  int factor, spinsSold;
  std::string product;
};
// The index of a tab is also its index in Holiday::spins, so both must keep the same length and
// order.
const Tab tabs[] = {{1, 1, "event_1"}, {5, 4, "event_2"}, {10, 8, "event_3"}};

struct Holiday {
  int state = 0, roll = 0;
  // Spins left in each tab. Buying event_2 adds 4 to the second, which makes 5 of the initial 1.
  int spins[3] = {2, 1, 1};
  app::Countdown freeSpin = betweenFreeSpins;
  engine::Connection purchase;

  Holiday() {
    // The handler keeps a pointer to this object, so a Holiday must stay where it was made as long
    // as the connection lives.
    purchase = app::IPurchases::Current().OnPurchaseSuccess.Connect([this](const std::string& product) {
      for (size_t i = 0; i < std::size(tabs); ++i)
        if (tabs[i].product == product) {
          spins[i] += tabs[i].spinsSold;
          freeSpin = afterPurchase;
        }
    });
  }
};
const engine::PerWorld<Holiday> holiday;

// Keys are a prize and its size: size 2 gives coins_2 = 200,000 and dice_2 = 2. Spin reports the
// same amounts for its icons, so change both together.
JsonObject PayTable() {
  JsonObject table;
  const bool hasCards = app::CurrentProject() == app::ProjectType::VelmoraSlots;
  for (int size = 1; size <= 3; ++size) {
    const std::string end = "_" + std::to_string(size);
    table.SetInt64("coins" + end, 100'000 * size);
    table.SetInt64("dice" + end, size);
    table.SetInt64((hasCards ? "collection_packs" : "fw_upgrades") + end, size);
    if (hasCards) table.SetInt64("x2Exp" + end, 300 * size);
  }
  return table;
}

JsonObject Configure(const JsonObject&) {
  Holiday& now = *holiday;
  // The counter moves on with each request, so asking again shows the next state: 0, 1, 2, 3, then
  // 0. State 2 is told as level 3, position 4 and three dice.
  const int state = now.state++ % states;
  JsonArray board, multipliers;
  for (int cell = 0; cell < cells; ++cell) {
    // Both ends are empty whatever their remainder. Between them the cells repeat dice, coins,
    // empty: 1 is dice, 2 is coins, 3 is empty, and so on up to 8, which is coins.
    const bool isEmpty = cell == 0 || cell == cells - 1 || cell % 3 == 0, isDice = cell % 3 == 1;
    board.Add(JsonObject{{"type", isEmpty  ? "empty"
                                  : isDice ? "dice"
                                           : "coins"},
                         {"amount", isEmpty  ? 0
                                    : isDice ? 1
                                             : 1'000'000}});
  }
  for (size_t i = 0; i < std::size(tabs); ++i)
    multipliers.Add(JsonObject{
        {"multiplier", tabs[i].factor},
        {"spins", now.spins[i]},
        {"purchase",
         JsonObject{{"productId", tabs[i].product}, {"price", 0.99}, {"spins", tabs[i].spinsSold}}}});
  return {{"configuration", JsonObject{{"event", "Frostfair"},
                                       {"endIn", 1000},
                                       {"timeToFreeSpin", std::max<int64_t>(now.freeSpin.WholeLeft(), 0)},
                                       {"map", JsonObject{{"level", state + 1},
                                                          {"position", state * 2},
                                                          {"dices", state + 1},
                                                          {"rewardInChest", 10'000'000},
                                                          {"map", board}}},
                                       {"paytable", PayTable()},
                                       {"multipliers", multipliers}}},
          {"showWindow", false}};
}

JsonObject Spin(const JsonObject& arguments) {
  // Only the tab with factor 1 is counted down here, and it stops at zero.
  if (arguments.GetInt("multiplier") == 1) holiday->spins[0] = std::max(holiday->spins[0] - 1, 0);
  return {{"reward", JsonArray{JsonObject{{"icon", "coins_1"}, {"amount", 100'000}},
                               JsonObject{{"icon", "coins_2"}, {"amount", 200'000}},
                               JsonObject{{"icon", "dice_1"}, {"amount", 1}}}}};
}

JsonObject CollectSpin(const JsonObject&) {
  framework::Log::Trace("CollectFreeSpin");
  // The next free spin is counted from the moment this one is collected, not from when it became
  // due.
  holiday->freeSpin = betweenFreeSpins;
  ++holiday->spins[0];
  return {};
}

JsonObject RollDie(const JsonObject&) {
  // Shows 6, 5, 4 and then 6 again. The position equals the steps, as if each roll began at cell
  // 0.
  const int steps = 6 - holiday->roll++ % 3;
  return {{"response", JsonObject{{"steps", steps},
                                  {"position", steps},
                                  {"money", 1'000'000},
                                  {"dice", 0},
                                  {"chestReward", 0},
                                  {"level", 1}}}};
}

const OfflineFeature feature("holiday", {{"event.configuration", Configure},
                                         {"event.spin", Spin},
                                         {"event.collectSpin", CollectSpin},
                                         {"event.rollDie", RollDie}});

}  // namespace

}  // namespace debug

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <string>
#include <vector>

#include "../Game.h"
#include "../Shop.h"
#include "DailyChallenge.h"
#include "Reminders.h"

namespace backend {

namespace {

const OnlyIn projects{Project::Cobbleton, Project::Duskwater};

// A wheel of four colours, which the player can upgrade: in Cobbleton for quests, at the canal for new
// levels. Each upgrade raises all sums of its colour. They grow with the player's own level, too, as bets do.
// It turns for nothing once a day, and for each turn that was paid; these count five times.
//
// The player's record["wheelUpgrades"] holds the upgrades that they can still spend (Grant), and
// record["upgradeWheel"] the "levels" of the colours, beginning at 1, "freeAt", the moment of the next free
// turn, and the "paidSpins" that are left. A tester may choose the "next" sector.

constexpr int64_t sums[][3] = {  // of each colour's sectors, at its first level
    {250, 350, 500},
    {500, 750, 1000},
    {300, 450, 750},
    {1000, 1500, 2500}};
constexpr int colorCount = int(std::size(sums)), sectorCount = colorCount * int(std::size(sums[0]));
constexpr int64_t paidFactor = 5;
constexpr int levelsInTable = 3;
constexpr const char* product = "xwheel_spin";

// What points to the wheel beside its main needle, for some players.
enum Needle { Main = 0, ForPayers = 1, ForLoggedIn = 2 };

// With its first digits alone, which are at most so much.
int64_t KeepDigits(int64_t sum, int64_t most) {
  int64_t unit = 1;
  while (sum / unit > most) unit *= 10;
  return sum - sum % unit;
}

// A glass has little room: "1.4K" is easy to read there, and "1.68K" gets smaller. Upgrades of high levels
// need the third digit, or some would bring nothing.
int64_t SumAt(const Player& player, int64_t firstSum, int64_t level) {
  const int64_t sumOfPlayer = KeepDigits(firstSum * (player.Level() + 4) / 5, 99);
  return KeepDigits(sumOfPlayer * (level + 4) / 5, 999);
}

int64_t LevelOf(const Player& player, int color) {
  const auto& levels = player.record["upgradeWheel"]["levels"].Items();
  return color < std::ssize(levels) ? std::max<int64_t>(1, levels[size_t(color)].Integer()) : 1;
}

int64_t UpgradesOf(const Player& player) { return player.record["wheelUpgrades"].Integer(); }

// An upgrade costs as many as the colour's level.
int CountUpgrades(int64_t level, int64_t upgrades) {
  constexpr int mostThatCount = 99;
  int count = 0;
  for (; upgrades >= level && count < mostThatCount; ++count) upgrades -= level++;
  return count;
}

int64_t SecondsToFreeTurn(Call& call) {
  return SecondsUntil(call.player.record["upgradeWheel"]["freeAt"], call.now, day);
}

std::vector<int> NeedlesOf(const Player& player) {
  std::vector<int> needles;
  if (!player.record["purchases"].Members().empty()) needles.push_back(ForPayers);
  const auto isLoggedIn = [](const Json& network) { return network["isLoggedIn"].Truth(); };
  if (std::ranges::any_of(player.record["socials"].Items(), isLoggedIn)) needles.push_back(ForLoggedIn);
  return needles;
}

int64_t SumOfSector(const Player& player, int sector) {
  const int color = sector % colorCount;
  return SumAt(player, sums[color][sector / colorCount], LevelOf(player, color));
}

Json::Object DescribeTurns(Call& call) {
  return {{"paidSpinsLeft", std::as_const(call.player.record)["upgradeWheel"]["paidSpins"].Integer()},
          {"timeToNextSpin", SecondsToFreeTurn(call)}};
}

// What a colour pays at its level and the next ones.
Json::Array PayTableOf(const Player& player, int color) {
  const int64_t first = LevelOf(player, color);
  Json::Array table;
  for (int64_t level = first; level < first + levelsInTable; ++level) {
    Json::Array row;
    for (const int64_t sum : sums[color]) row.push_back(SumAt(player, sum, level));
    table.push_back(Json::Object{{"level", level}, {"sectors", row}});
  }
  return table;
}

Json::Object Describe(Call& call) {
  const int64_t upgrades = UpgradesOf(call.player);
  Json::Array sectors, colors, payTables;
  for (int i = 0; i < sectorCount; ++i)
    sectors.push_back(Json::Object{{"color", i % colorCount}, {"coins", SumOfSector(call.player, i)}});
  for (int color = 0; color < colorCount; ++color) {
    const int64_t level = LevelOf(call.player, color);
    colors.push_back(Json::Object{{"color", color},
                                  {"level", level},
                                  {"upgradeAttempts", CountUpgrades(level, upgrades)},
                                  {"upgradeCost", level}});
    payTables.push_back(Json::Object{{"color", color}, {"payTable", PayTableOf(call.player, color)}});
  }
  std::vector<int> needles = NeedlesOf(call.player);
  needles.insert(needles.begin(), Main);
  Json::Object wheel = DescribeTurns(call);
  wheel.merge(Json::Object{{"sectors", sectors},
                           {"colors", colors},
                           {"payTables", payTables},
                           {"upgradesLeft", upgrades},
                           {"activeSectors", needles},
                           {"multiplierPaid", paidFactor},
                           {"productId", product},
                           {"price", Products::Get(product).price}});
  return wheel;
}

// Who doesn't say which turn they mean takes the paid one first. Who has to watch an ad has done so.
bool TakeTurn(Call& call) {
  const std::string& type = call.arguments["type"].Text();
  Json& state = call.player.record["upgradeWheel"];
  const bool hasPaid = state["paidSpins"].Integer() > 0;
  if (type == "paid" || (type.empty() && hasPaid)) {
    if (!hasPaid) throw CommandError(WrongRequest, "No paid turns");
    state["paidSpins"] -= 1;
    return true;
  }
  if (SecondsToFreeTurn(call) > 0) throw CommandError(WrongRequest, "The free turn isn't ready");
  state["freeAt"] = call.now + day;
  return false;
}

// The reply tells what each needle points to, in this order: payers', main, social.
Json::Object Spin(Call& call) {
  const int64_t factor = TakeTurn(call) ? paidFactor : 1;
  const Json wished = call.player.record["upgradeWheel"]["next"];
  call.player.record["upgradeWheel"].Remove("next");
  const int main = wished.IsNull() ? Draw(call.game.random, sectorCount)
                                   : int(std::clamp<int64_t>(wished.Integer(), 0, sectorCount - 1));
  const std::vector<int> needles = NeedlesOf(call.player);
  constexpr int apart = 2;
  std::vector<int> won{main};
  if (std::ranges::count(needles, ForPayers))
    won.insert(won.begin(), (main + sectorCount - apart) % sectorCount);
  if (std::ranges::count(needles, ForLoggedIn)) won.push_back((main + apart) % sectorCount);
  int64_t reward = 0;
  for (const int sector : won) reward += SumOfSector(call.player, sector) * factor;
  call.player.Pay(reward);
  daily_challenge::Count(call, Deed::FortuneWheelSpin);
  Json::Object result = DescribeTurns(call);
  result.merge(Json::Object{{"sectors", won}, {"activeSectors", needles}, {"totalReward", reward}});
  return result;
}

Json::Object Upgrade(Call& call) {
  const int64_t color = call.arguments["color"].Integer(-1);
  if (color < 0 || color >= colorCount) throw CommandError(WrongRequest, "No such colour");
  const int64_t level = LevelOf(call.player, int(color));
  if (UpgradesOf(call.player) < level) throw CommandError(WrongRequest, "Too few upgrades");
  call.player.record["wheelUpgrades"] -= level;
  std::vector<int64_t> levels;
  for (int i = 0; i < colorCount; ++i) levels.push_back(LevelOf(call.player, i) + (i == color ? 1 : 0));
  call.player.record["upgradeWheel"]["levels"] = levels;
  return Describe(call);
}

Json::Object GiveTurn(Purchase& purchase) {
  purchase.player.record["upgradeWheel"]["paidSpins"] += 1;
  return {};
}

const Products products{
    {.id = product, .price = 0.99, .card = {{"coins", 40'000}, {"show_window", true}}, .give = GiveTurn}};
const Reminders reminders{
    {"fortune_wheel_reminder",
     {"A free turn is waiting", "All is ready for it. Which colour will it be today?"},
     {"Вас ждёт бесплатный оборот", "Всё готово. Какой цвет выпадет сегодня?"}},
    {"fortune_wheel_upgrade_reminder",
     {"Time for an upgrade", "Raise a colour first, then take your free turn: it pays more (sparkle)"},
     {"Пора улучшать", "Сначала улучшите цвет, а потом крутите: выигрыш будет больше (sparkle)"}}};

// Both games have this wheel, each by its own name.
const Commands commands{{"x_slots.fortuneWheel.configuration", Describe},
                        {"x_slots.fortuneWheel.spin", Spin},
                        {"x_slots.fortuneWheel.upgrade", Upgrade},
                        {"y_slots.fortuneWheel.configuration", Describe},
                        {"y_slots.fortuneWheel.spin", Spin},
                        {"y_slots.fortuneWheel.upgrade", Upgrade}};

}  // namespace

}  // namespace backend

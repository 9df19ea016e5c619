#include "FortuneWheel.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

#include "../Game.h"
#include "../Shop.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};

void AddWheelSpins(Player& player, int64_t count) {
  player.record["fortuneWheel"]["paidSpins"] += std::max<int64_t>(0, count);
}

namespace {

// The great wheel turns for nothing once a day, and for each spin that was paid. Each day in a row multiplies
// its coins by more; the eighth day begins anew, and so does who has missed one. The player's
// record["fortuneWheel"] holds the "day" of the last free spin and the "paidDay" of the last other one, by
// their numbers, which day in a row the later one was ("streak", from 0), the "paidSpins" that are left, and
// the "scale" of the sums that the player was told last. A tester may let the window open by itself
// ("showWindow").

constexpr int firstLevel = 4;
constexpr int64_t sectors[] = {25, 50, 125, 40, 75, 250, 25, 60, 100, 40, 190, 500};
constexpr double coefficients[] = {1, 1.2, 1.5, 2, 2.5, 3, 5};
constexpr int daysInRow = int(std::size(coefficients));
constexpr int sectorCount = int(std::size(sectors));

// Further arms of the wheel, each for a group of players. They point beside the main one.
enum Arm { ForPayers = 1, ForLoggedIn = 2 };

struct Today {
  Moment number = 0;    // of the day
  bool isFree = false;  // the free spin is still to come
  Moment untilFree = 0;
  int streak = 0;
};

constexpr Moment mostBehind = 12 * hour, mostAhead = 14 * hour;  // of all time zones

// By the player's own clock, since whoever plays each evening may do so before midnight of the server's, or
// after it.
Moment OwnTimeOf(const Call& call) {
  constexpr size_t lengthWithoutZone = 19;
  const Moment ahead = ReadMoment(call.time.substr(0, lengthWithoutZone)) - ReadMoment(call.time);
  return call.now + std::clamp(ahead, -mostBehind, mostAhead);
}

Today TodayOf(Call& call) {
  Json& state = call.player.record["fortuneWheel"];
  const Moment now = OwnTimeOf(call), today = now / day;
  // Nobody waits for a day that only a wrong clock knew. What is today anywhere may have been that of another
  // zone.
  for (const char* const last : {"day", "paidDay"})
    if (state[last].Integer() > (call.now + mostAhead) / day) state[last] = today;
  const Moment lastFree = state["day"].Integer(today - 2),
               last = std::max(lastFree, state["paidDay"].Integer());
  int streak = last < today - 1 ? 0 : int(state["streak"].Integer());
  if (last == today - 1) streak = (streak + 1) % daysInRow;
  return {.number = today,
          .isFree = lastFree < today,
          .untilFree = std::max<Moment>(0, (lastFree + 1) * day - now),
          .streak = streak};
}

std::vector<int> ArmsOf(const Player& player) {
  std::vector<int> arms;
  if (!player.record["purchases"].Members().empty()) arms.push_back(ForPayers);
  if (std::ranges::any_of(player.record["socials"].Items(),
                          [](const Json& network) { return network["isLoggedIn"].Truth(); }))
    arms.push_back(ForLoggedIn);
  return arms;
}

Json::Object Describe(Call& call) {
  if (call.player.Level() < firstLevel) return {};
  const Today today = TodayOf(call);
  const int64_t scale = call.player.Scale();
  call.player.record["fortuneWheel"]["scale"] = scale;
  Json::Array sums;
  for (const int64_t sector : sectors) sums.push_back(sector * scale);
  const Json& state = std::as_const(call.player.record)["fortuneWheel"];
  return {{"sectors", sums},
          {"coefficients", std::vector<double>(std::begin(coefficients), std::end(coefficients))},
          {"currentDay", today.streak + (today.isFree ? 0 : 1)},
          {"activeDays", Json::Array()},
          {"isAvailable", today.isFree},
          {"multiplier", coefficients[today.streak]},
          {"activeSectors", ArmsOf(call.player)},
          {"timeToNextSpin", today.untilFree},
          {"paidSpins", state["paidSpins"].Integer()},
          {"showWindow", call.game.hasCalendar || state["showWindow"].Truth()},
          {"productId", "wheel_spin"},
          {"price", Products::Get("wheel_spin").price}};
}

void TakeSpin(Call& call, const Today& today) {
  if (call.player.Level() < firstLevel) throw CommandError(WrongRequest, "The wheel isn't open yet");
  Json& state = call.player.record["fortuneWheel"];
  if (call.arguments["type"] == "paid") {
    if (state["paidSpins"].Integer() < 1) throw CommandError(WrongRequest, "No paid spins");
    state["paidSpins"] -= 1;
    state["paidDay"] = today.number;
  } else {  // also after an ad, which some have to watch for it
    if (!today.isFree) throw CommandError(WrongRequest, "Wheel is not ready");
    state["day"] = today.number;
  }
  state["streak"] = today.streak;
}

// The reply tells what each arm points to, in this order: payers', main, social.
Json::Object Spin(Call& call) {
  const Today today = TodayOf(call);
  TakeSpin(call, today);
  const std::vector<int> arms = ArmsOf(call.player);
  const Json wished = call.player.record["fortuneWheel"]["next"];  // a tester's
  const int main =
      wished.IsNull() ? Draw(call.game.random, sectorCount) : int(wished.Integer()) % sectorCount;
  call.player.record["fortuneWheel"].Remove("next");
  std::vector<int> result{main};
  if (std::ranges::count(arms, ForPayers))
    result.insert(result.begin(), (main + sectorCount - 5) % sectorCount);
  if (std::ranges::count(arms, ForLoggedIn)) result.push_back((main + 4) % sectorCount);
  const auto add = [](int64_t sum, int sector) { return sum + sectors[sector]; };
  const int64_t coins = std::accumulate(result.begin(), result.end(), int64_t(0), add);
  const int64_t scale = call.player.record["fortuneWheel"]["scale"].Integer(call.player.Scale());
  const double multiplier = coefficients[today.streak];
  const int64_t reward = std::llround(double(coins * scale) * multiplier);
  call.player.Pay(reward);
  return {{"activeSectors", arms}, {"sectors", result}, {"totalReward", reward}, {"multiplier", multiplier}};
}

// For testers: the next day comes.
Json::Object ChangeDay(Call& call) {
  for (const char* const which : {"day", "paidDay"}) {
    Json& last = call.player.record["fortuneWheel"][which];
    if (!last.IsNull()) last -= 1;
  }
  return Describe(call);
}

Json::Object GiveSpin(Purchase& purchase) {
  AddWheelSpins(purchase.player, 1);
  return {};
}

const Products products{{.id = "wheel_spin",
                         .price = 0.99,
                         .card = {{"coins", 40'000}, {"show_window", true}},
                         .give = GiveSpin}};
const Reminders reminders{
    {"fortune_wheel_reminder",
     {"The great wheel is lit (circus_tent)", "Today's free turn is yours. Which cabin will open?"},
     {"Колесо уже горит огнями (circus_tent)", "Сегодняшний оборот ваш. Какая кабинка откроется?"}},
    {"fortune_wheel_reminder",
     {"A cabin is free (circus_tent)", "The great wheel turns for you once more, for nothing."},
     {"Есть свободная кабинка (circus_tent)", "Большое колесо снова крутится для вас даром."}},
    {"fortune_wheel_reminder",
     {"x{fortune_wheel_multiplier} on the great wheel (circus_tent)",
      "Come by today, or the lanterns start over."},
     {"x{fortune_wheel_multiplier} на большом колесе (circus_tent)",
      "Загляните сегодня, иначе фонарики начнутся сначала."}},
    {"fortune_wheel_reminder",
     {"x{fortune_wheel_multiplier_float} on the great wheel (circus_tent)",
      "Come by today, or the lanterns start over."},
     {"x{fortune_wheel_multiplier_float} на большом колесе (circus_tent)",
      "Загляните сегодня, иначе фонарики начнутся сначала."}},
    {"fortune_wheel_reminder_last_day",
     {"The seventh lantern burns (circus_tent)", "x5 today, and only today. Give the wheel a turn!"},
     {"Горит седьмой фонарик (circus_tent)", "x5 сегодня и только сегодня. Крутите колесо!"}},
    {"fortune_wheel_reminder_last_day",
     {"Your best day on the wheel", "Seven days in a row make x5. Don't let it pass (sparkle)"},
     {"Лучший день на колесе", "Семь дней подряд дают x5. Не упустите (sparkle)"}}};
const Commands commands{{"fortuneWheel.configuration", Describe}, {"fortuneWheel.spin", Spin}};
const Commands forTesters{{{"fortuneWheel.debugChangeDay", ChangeDay}}, Commands::Needs::Tester};

}  // namespace

}  // namespace backend

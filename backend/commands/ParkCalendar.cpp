#include <algorithm>
#include <iterator>
#include <utility>

#include "../Game.h"
#include "Park.h"

namespace backend::park {

static const OnlyIn projects{Project::Duskwater};

// The tide gauge: each day on which the player comes brings more than the last, up to the seventh. All that
// follow are like that one. Like events, days come by themselves only where those do.
//
// record["park"]["calendar"] holds the "position" of the last day on which the player came, and its end.

namespace {

constexpr int fromLevel = 2;  // magnets can be used from there on

struct Bonus {
  int64_t coins;  // up to the 20th level; they grow from there on
  int boosters;
};
constexpr Bonus bonuses[] = {{500, 0}, {750, 1}, {1'000, 0}, {1'500, 1}, {2'000, 0}, {3'000, 1}, {5'000, 3}};

int64_t CoinsOf(const Player& player, int64_t coins) {
  return coins * std::max<int64_t>(20, player.Scale()) / 20;
}

Json::Array DescribeDays(const Player& player, int64_t active) {
  Json::Array days;
  for (const auto& [coins, boosters] : bonuses) {
    const int64_t position = int64_t(days.size()) + 1;
    days.push_back(Json::Object{{"pos", position},
                                {"active", position == active ? 1 : 0},
                                {"coins", CoinsOf(player, coins)},
                                {"boosters", boosters}});
  }
  return days;
}

// What the first question of a day brings.
Json::Object ComeToday(Call& call) {
  Player& player = call.player;
  const bool hasBegun = !std::as_const(player.record)["park"]["calendar"].IsNull();
  if (!hasBegun && (!call.game.hasCalendar || player.Level() < fromLevel)) return {};

  Json& calendar = player.record["park"]["calendar"];
  int64_t reward = 0;
  if (SecondsUntil(calendar["endAt"], call.now, day) == 0) {
    const int64_t position = std::min(calendar["position"].Integer() + 1, std::ssize(bonuses));
    calendar = Json::Object{{"position", position}, {"endAt", (call.now / day + 1) * day}};
    const Bonus& bonus = bonuses[position - 1];
    reward = CoinsOf(player, bonus.coins);
    player.Pay(reward);
    player.record["park"]["boosters"] += bonus.boosters;
  }
  return {{"config", Json::Object{{"endIn", calendar["endAt"].Integer() - call.now},
                                  {"reward", reward},
                                  {"days", DescribeDays(player, calendar["position"].Integer())}}}};
}

Json::Object ChangeEnd(Call& call) {
  const Moment left = std::clamp<Moment>(call.arguments["seconds"].Integer(), 0, day);
  call.player.record["park"]["calendar"]["endAt"] = call.now + left;
  return {};
}
Json::Object BeginAnew(Call& call) {
  call.player.record["park"]["calendar"] = Json::Object{{"position", 0}, {"endAt", 0}};
  return {};
}

const Commands commands{{"calendar.config", ComeToday}};
const Commands forTesters{{{"calendar.changeDay", ChangeEnd}, {"calendar.resetDay", BeginAnew}},
                          Commands::Needs::Tester};

}  // namespace

}  // namespace backend::park

/*
 * Plays one slot many times in a Game of its own and turns the tallied coins into a text report.
 * Simulate keeps one state for the whole run, so the free spins that a round wins are played out
 * before the next paid one. Coins are booked by where they came from, while the cost grows just
 * for paid rounds, which makes every percentage a share of the same stake.
 */
#include "Simulation.h"

#include <fmt/format.h>

#include <set>

#include "../Game.h"
#include "Feature.h"
#include "Theme.h"

namespace backend {

namespace {

// Coins are won at a bet of one per line.
struct Tally {
  int64_t cost = 0;
  int64_t fromLines = 0;
  int64_t fromRespins = 0;
  int64_t fromFreeSpins = 0;
  int64_t fromBonusGames = 0;
  int64_t hits = 0;
  int64_t respins = 0;
  int64_t freeSeries = 0;
  int64_t bonusGames = 0;
  std::map<std::string, int64_t> keys;  // the rounds that told their client something by each

  int64_t Coins() const { return fromLines + fromRespins + fromFreeSpins + fromBonusGames; }
};

// One press of the spin button, as the server's command plays it, with all that the player is asked.
void PlayRound(Turn& turn, Tally& tally) {
  const Theme& theme = Theme::Find(turn.slot.theme);
  // Read once before the spin, so that the whole round counts as free or paid by the state in
  // which it began.
  const bool free = turn.state["freeSpinsLeft"].Integer() > 0;
  if (!free) tally.cost += theme.CostOf(turn);
  const int64_t before = tally.Coins();
  const Round round = PlayRound(turn, free);
  Settle(turn, round);

  // A set, so that a key carried by several stops of one round counts that round once.
  std::set<std::string> keys;
  // In a paid round the first stop counts for the lines and any later one for the respins. The
  // stop is told by its address, so the loop has to go by reference.
  for (const Stop& stop : round.spin) {
    (free                           ? tally.fromFreeSpins
     : &stop == &round.spin.front() ? tally.fromLines
                                    : tally.fromRespins) += stop.reward;
    for (const auto& [key, value] : stop.extra.Members()) keys.insert(key);
  }
  for (const auto& key : keys) ++tally.keys[key];
  // Noted after Settle, so that the difference taken below holds just what the bonus game and the
  // choices pay.
  const int64_t money = turn.call.player.Money();
  theme.PlayGame(turn);
  for (const auto& [key, offer] : round.choices)
    for (const auto& feature : turn.slot.features) feature->Choose(turn, key, 0);
  tally.fromBonusGames += round.BonusReward() + turn.call.player.Money() - money;

  tally.bonusGames += round.HasBonusGame();
  // Respins, series and hits are counted for paid rounds alone, as the report divides the paid
  // spins by them.
  if (free) return;
  tally.respins += round.spin.size() > 1;
  tally.freeSeries += round.WinsFreeSpins();
  tally.hits += tally.Coins() > before || round.WinsFreeSpins();
}

}  // namespace

std::string Simulate(const Options& options, const std::string& name, int64_t spins) {
  Game game(options);
  const Slot& slot = game.GetSlot(name);
  Call call{.game = game, .arguments = {}, .time = {}, .player = {}};
  Json state = Json::Object{{"bet", 1}, {"freeSpinsLeft", 0}};
  Turn turn{call, slot, state};
  Tally tally;
  for (int64_t i = 0; i < spins; ++i) {
    PlayRound(turn, tally);
    while (state["freeSpinsLeft"].Integer() > 0) PlayRound(turn, tally);
  }

  const auto percent = [&](int64_t coins) { return 100 * double(coins) / double(tally.cost); };
  // Whole numbers: 1000 spins with 3 hits of a kind give "one in 333", and a kind that never came
  // gives 0.
  const auto oneIn = [&](int64_t count) { return count ? spins / count : 0; };
  std::string report = fmt::format(
      "{}: {} spins\n"
      "return to player {:.2f} % (lines {:.2f}, respins {:.2f}, free spins {:.2f}, bonus game {:.2f})\n"
      "hit rate {:.2f} %\n"
      "one in {} spins gives a respin, one in {} free spins, one in {} the bonus game\n",
      name, spins, percent(tally.Coins()), percent(tally.fromLines), percent(tally.fromRespins),
      percent(tally.fromFreeSpins), percent(tally.fromBonusGames), 100 * double(tally.hits) / double(spins),
      oneIn(tally.respins), oneIn(tally.freeSeries), oneIn(tally.bonusGames));
  for (const auto& [key, count] : tally.keys) report += fmt::format("one in {} \"{}\"\n", oneIn(count), key);
  return report;
}

}  // namespace backend

/*
 * Plays a slot many times over and reports how much of the bets it pays back, and from where.
 * PlaySpin plays the reels and passes the free spins they won to PlayFreeSpins; both hand bonus
 * games to PlayBonusGame. All of them add to one Tally, from which Simulate writes its text at the
 * end.
 */
#include "Simulation.h"

#include <fmt/format.h>

#include "Game.h"
#include "Theme.h"

namespace backend {

namespace {

// Coins count in bets per line.
struct Tally {
  int64_t fromLines = 0;
  int64_t fromRespins = 0;
  int64_t fromFreeSpins = 0;
  int64_t fromBonusGames = 0;
  int64_t hits = 0;
  int64_t respins = 0;
  int64_t freeSeries = 0;
  int64_t freeSpins = 0;
  int64_t bonusGames = 0;

  int64_t Coins() const { return fromLines + fromRespins + fromFreeSpins + fromBonusGames; }
};

void PlayBonusGame(const Slot& slot, Random& random, Tally& tally) {
  ++tally.bonusGames;
  // The theme answers in total bets, and the lines turn that into bets per line: 3 total bets on
  // 20 lines count as 60.
  tally.fromBonusGames += Theme::Find(slot.theme).PlayBonusGame(slot, random) * int64_t(slot.lines.size());
}

void PlayFreeSpins(const Slot& slot, Random& random, int left, Tally& tally) {
  tally.freeSeries += left > 0;
  for (; left > 0; --left, ++tally.freeSpins) {
    for (const Stop& stop : slot.Play(random, true)) {
      tally.fromFreeSpins += stop.reward;
      // Free spins won here lengthen the running series, which still counts as one.
      left += stop.freeSpins;
      if (stop.bonusGame) PlayBonusGame(slot, random, tally);
    }
  }
}

void PlaySpin(const Slot& slot, Random& random, Tally& tally) {
  const int64_t before = tally.Coins();
  const Slot::Spin spin = slot.Play(random, false);
  int freeSpins = 0;
  for (const Stop& stop : spin) {
    (&stop == &spin.front() ? tally.fromLines : tally.fromRespins) += stop.reward;
    freeSpins += stop.freeSpins;
    if (stop.bonusGame) PlayBonusGame(slot, random, tally);
  }
  tally.respins += int64_t(spin.size()) - 1;
  // Judged before the free spins are played: winning a series is a hit even if the series then
  // pays nothing.
  tally.hits += tally.Coins() > before || freeSpins > 0;
  PlayFreeSpins(slot, random, freeSpins, tally);
}

}  // namespace

std::string Simulate(const Options& options, const std::string& name, int64_t spins) {
  Game game(options);
  const Slot& slot = game.GetSlot(name);
  Tally tally;
  for (int64_t i = 0; i < spins; ++i) PlaySpin(slot, game.random, tally);

  // A spin costs one bet on each line: 1900 coins from 100 spins on 20 lines are 95 %.
  const auto percent = [&](int64_t coins) {
    return 100 * double(coins) / double(slot.lines.size()) / double(spins);
  };
  // Rounded down: 7 in 100 spins is one in 14. What never came shows as 0.
  const auto oneIn = [&](int64_t count) { return count ? spins / count : 0; };
  return fmt::format(
      "{}: {} spins\n"
      "return to player {:.2f} % (lines {:.2f}, respins {:.2f}, free spins {:.2f}, bonus game {:.2f})\n"
      "hit rate {:.2f} %\n"
      "one in {} spins gives a respin, one in {} free spins, one in {} the bonus game\n",
      name, spins, percent(tally.Coins()), percent(tally.fromLines), percent(tally.fromRespins),
      percent(tally.fromFreeSpins), percent(tally.fromBonusGames), 100 * double(tally.hits) / double(spins),
      oneIn(tally.respins), oneIn(tally.freeSeries), oneIn(tally.bonusGames));
}

}  // namespace backend

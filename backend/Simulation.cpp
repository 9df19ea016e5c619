#include "Simulation.h"

#include <fmt/format.h>

#include "Game.h"

namespace backend {

std::string Simulate(const Options& options, const std::string& name, int64_t spins) {
  Game game(options);
  const Slot& slot = game.GetSlot(name);
  const double cost = double(spins) * double(slot.lines.size());
  // Coins by where they came from, in bets per line.
  double fromLines = 0, fromRespins = 0, fromFreeSpins = 0, fromBonusGames = 0;
  int64_t hits = 0, respins = 0, freeSeries = 0, freeSpins = 0, bonusGames = 0;

  const auto playBonusGame = [&] {
    ++bonusGames;
    for (int pick = 0; pick < slot.picks; ++pick) {
      const auto& row = slot.prizes[Draw(game.random, slot.prizes.size())];
      fromBonusGames += double(row[Draw(game.random, row.size())]) * double(slot.lines.size());
    }
  };
  const auto play = [&](bool free, double& fromFirst, double& fromOthers) {
    const Slot::Spin spin = slot.Play(game.random, free);
    int won = 0;
    for (const Stop& stop : spin) {
      (&stop == &spin.front() ? fromFirst : fromOthers) += double(stop.reward);
      won += stop.freeSpins;
      if (stop.bonusGame) playBonusGame();
    }
    return std::pair(won, spin);
  };

  for (int64_t i = 0; i < spins; ++i) {
    auto [freeSpinsLeft, spin] = play(false, fromLines, fromRespins);
    respins += int64_t(spin.size()) - 1;
    freeSeries += freeSpinsLeft > 0;
    hits += freeSpinsLeft > 0 ||
            std::ranges::any_of(spin, [](const Stop& stop) { return stop.reward > 0 || stop.bonusGame; });
    for (; freeSpinsLeft > 0; --freeSpinsLeft, ++freeSpins)
      freeSpinsLeft += play(true, fromFreeSpins, fromFreeSpins).first;
  }

  const auto percent = [&](double coins) { return 100 * coins / cost; };
  const auto oneIn = [&](int64_t count) { return count ? double(spins) / double(count) : 0.0; };
  return fmt::format(
      "{}: {} spins\n"
      "return to player {:.2f} % (lines {:.2f}, respins {:.2f}, free spins {:.2f}, bonus game {:.2f})\n"
      "hit rate {:.2f} %\n"
      "respin 1 in {:.0f}, free spins 1 in {:.0f} ({:.1f} spins each), bonus game 1 in {:.0f}\n",
      name, spins, percent(fromLines + fromRespins + fromFreeSpins + fromBonusGames), percent(fromLines),
      percent(fromRespins), percent(fromFreeSpins), percent(fromBonusGames),
      percent(double(hits) * double(slot.lines.size())), oneIn(respins), oneIn(freeSeries),
      freeSeries ? double(freeSpins) / double(freeSeries) : 0.0, oneIn(bonusGames));
}

}  // namespace backend

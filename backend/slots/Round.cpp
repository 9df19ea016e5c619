/*
 * Plays one spin of a slot and settles it. PlayRound has the theme and the slot's features build a
 * Round, and tests it against the Wish; a round that misses is thrown away and played anew. Settle
 * then turns the accepted round into coins and writes it to the player's state. The two share
 * turn.state: playing may change it, so PlayRound puts it back after each miss, and Settle belongs
 * after PlayRound, once per round.
 */
#include "Round.h"

#include <algorithm>
#include <chrono>

#include "../Game.h"
#include "Feature.h"
#include "Theme.h"

namespace backend {

int64_t Round::LineReward() const {
  int64_t reward = 0;
  for (const Stop& stop : spin) reward += stop.reward;
  return reward;
}

int Round::FreeSpins() const {
  int count = 0;
  for (const Stop& stop : spin) count += stop.freeSpins;
  return count;
}

bool Round::HasBonusGame() const { return std::ranges::any_of(spin, &Stop::bonusGame); }

int64_t Round::BonusReward() const {
  int64_t reward = 0;
  for (const Stop& stop : spin) {
    reward += stop.jackpot;
    // Keys are matched by their ending, so any theme's prefix fits. Negative amounts count as 0
    // and can't eat into other wins.
    for (const auto& [key, value] : stop.extra.Members())
      if (key.ends_with(".bonusGame"))
        reward += std::max<int64_t>(0, value["reward"].Integer());
      else if (key.ends_with(".extraReward"))
        reward += std::max<int64_t>(0, value.Integer());
  }
  return reward;
}

static bool Fulfils(const Round& round, const Wish& wish, const Slot& slot) {
  using enum Wish::Result;
  const auto hasKey = [&](const Stop& stop) { return !stop.extra[wish.with].IsNull(); };
  // The key may name the question itself or stand in the first of its options; later options
  // aren't looked at.
  const bool asks = std::ranges::any_of(round.choices, [&](const auto& choice) {
    const auto options = choice.second.Items();
    return choice.first == wish.with || (!options.empty() && !options[0][wish.with].IsNull());
  });
  if (!wish.with.empty() && !asks && std::ranges::none_of(round.spin, hasKey)) return false;
  const auto hasLine = [&](const Stop& stop) {
    return std::ranges::any_of(stop.lines, [&](const auto& line) { return line.matches >= wish.matches; });
  };
  if (wish.matches > 0 && std::ranges::none_of(round.spin, hasLine)) return false;
  const auto winsThere = [&](const Stop& stop) {
    const auto won = WinningCells(slot, stop);
    return std::ranges::find_first_of(won, wish.cells) != won.end();
  };
  if (!wish.cells.empty() && std::ranges::none_of(round.spin, winsThere)) return false;
  if (wish.result == Any) return true;
  const bool hasGame = round.HasBonusGame();
  const bool wantsFreeSpins = wish.result == Free || wish.result == More;
  // A slot without scatters gives free spins in its bonus game, at once or as the player plays it.
  if (wantsFreeSpins && hasGame && slot.freeSpins.empty())
    return round.WinsFreeSpins() || !round.choices.empty();
  // From here on a bonus game fits only Choice, so a round with one never passes as Lose, Win or
  // Respin.
  if (wish.result == Choice || hasGame) return wish.result == Choice && hasGame;
  // Likewise, free spins rule out every result but Free and More.
  if (wantsFreeSpins || round.WinsFreeSpins()) return wantsFreeSpins && round.WinsFreeSpins();
  const bool spinsAgain = round.spin.front().respin;
  if (wish.result == Respin) return round.spin.size() > 1;
  if (wish.result == Lose) return round.spin.size() == 1 && round.LineReward() == 0;
  // LineReward counts bets per line, so total bets are scaled by the lines: 5 total bets on 20
  // lines need at least 100.
  return !spinsAgain && round.LineReward() > 0 &&
         round.LineReward() >= wish.totalBets * int64_t(slot.lines.size());
}

static Round PlayOnce(Turn& turn, bool free) {
  const Theme& theme = Theme::Find(turn.slot.theme);
  Round round{.free = free, .spin = theme.Play(turn, free)};
  // Features run on the finished spin, and the theme's OnSpin comes last, with the round as they
  // leave it.
  for (const auto& feature : turn.slot.features) feature->OnSpin(turn, round);
  theme.OnSpin(turn, round);
  return round;
}

Round PlayRound(Turn& turn, bool free, const Wish& wish) {
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::seconds(8);  // the game waits for 10
  // An empty wish is met by the first round, so the state needs no copy then.
  const Json before = wish.IsNone() ? Json() : turn.state;
  do {
    Round round = PlayOnce(turn, free);
    if (Fulfils(round, wish, turn.slot)) {
      // Added after the check, so these keys can't make a wish come true themselves.
      for (const auto& [key, value] : wish.extra.Members()) round.spin.back().extra[key] = value;
      return round;
    }
    // Undoes the missed round, also before the throw below.
    turn.state = before;
  } while (Clock::now() < end);
  throw std::runtime_error("Slot \"" + turn.slot.name + "\" never gives this result");
}

int64_t Settle(Turn& turn, const Round& round) {
  Json& state = turn.state;
  const int64_t reward = round.LineReward() * state["bet"].Integer() + round.BonusReward();
  turn.call.player.Pay(reward);
  state["offsets"] = round.spin.back().offsets;
  state["map"] = round.spin.back().left.empty() ? round.spin.back().icons : round.spin.back().left;
  state["isFree"] = round.free;
  // A free round uses up one spin: with 3 left and 10 won, 3 + 10 - 1 = 12 remain.
  state["freeSpinsLeft"] += round.FreeSpins() - round.free;
  return reward;
}

}  // namespace backend

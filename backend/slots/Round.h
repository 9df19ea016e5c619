#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "../Commands.h"
#include "Slot.h"

namespace backend {

// A player at a slot machine.
struct Turn {
  Call& call;
  const Slot& slot;
  Json& state;  // the player's record["slots"][NAME]

  bool HasFreeSpins() const { return state["freeSpinsLeft"].Integer() > 0; }
  int64_t TotalBet() const { return state["bet"].Integer() * int64_t(slot.lines.size()); }
};

// A place on the reels, as [reel, row] in replies and records.
struct Cell {
  int reel = 0;
  int row = 0;
  auto operator<=>(const Cell&) const = default;
};

// What a tester, or a quest, asks of the next spin.
struct Wish {
  enum class Result { Any, Lose, Win, Respin, Free, More, Choice };  // More: free spins, won by a free one
  Result result = Result::Any;
  int64_t totalBets = 0;         // that a win is worth at least
  std::string with = {};         // a key that one of its stops has by itself, or what the player is asked
  int matches = 0;               // that one of its lines has at least
  std::vector<Cell> cells = {};  // on one of which a line wins
  Json extra = {};               // keys for the last of its stops
  Json notifications = {};

  bool IsNone() const {
    return result == Result::Any && with.empty() && matches == 0 && cells.empty() && extra.IsNull() &&
           notifications.IsNull();
  }
};

// All that one press of the spin button decides. Nothing of it is paid or told yet.
struct Round {
  bool free = false;
  Slot::Spin spin;
  Json::Object choices = {};  // what the player is asked now

  int64_t LineReward() const;  // in bets per line
  int FreeSpins() const;
  bool HasBonusGame() const;
  // Some, or the choice between several kinds of them: "freeSpin".
  bool WinsFreeSpins() const { return FreeSpins() > 0 || choices.contains("freeSpin"); }
  // A bonus game whose outcome stands whole in a stop's extra, as "THEME.bonusGame", is paid with the spin:
  // its "reward", in coins. So are a jackpot, and coins that a stop wins beside its lines, as
  // "THEME.extraReward".
  int64_t BonusReward() const;
};

// Lets chance, the slot's features and its theme decide. A wish is played for until it comes true, or 8
// seconds are over.
Round PlayRound(Turn& turn, bool free, const Wish& wish = {});
// Pays the round and remembers what the reels show. Gives back all coins that it has won.
int64_t Settle(Turn& turn, const Round& round);

}  // namespace backend

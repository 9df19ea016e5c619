#pragma once

#include <string>

#include "../Commands.h"
#include "Round.h"

namespace backend {

// What a spin came to, respins included; or a pick in a bonus game that the player plays step by step.
struct SpinOutcome {
  Call& call;
  const Slot& slot;
  const Round& round;  // empty for a pick
  bool isPick = false;
  bool hasPickedFreeSpins = false;
  int64_t bet = 0;   // on each line
  int64_t cost = 0;  // of all lines; none for a free spin or a pick
  // All coins that it has won, with those of a bonus game whose outcome came whole with the spin.
  int64_t reward = 0;
  int levels = 0;              // that the player has gained by it
  Json::Array& notifications;  // for the client; each has a "type"

  // The part of the reward that the player sees before any bonus game.
  int64_t ReelReward() const { return round.LineReward() * bet; }
  // Once for each spin: a bonus game is a win, whatever its picks bring.
  bool IsWin() const { return !isPick && (reward > 0 || round.HasBonusGame()); }
};

// Lets a feature follow what players do; stands in its own file:
//
//   static const SpinListener listener(CountForMissions);
class SpinListener {
 public:
  using Listen = void (*)(SpinOutcome& outcome);

  explicit SpinListener(Listen listen, std::source_location where = std::source_location::current());
  static void TellAll(SpinOutcome outcome);
};

}  // namespace backend

#pragma once

#include "../slots/SpinListener.h"

namespace backend::quest_map {

// On the island map a booster multiplies what spins add to a quest, for so many seconds.
struct Booster {
  int64_t multiplier = 2, seconds = 0;
  const char* origin =
      "";             // by which clients choose their words: "login", "endless_sale", "payment", "level"
  int64_t coins = 0;  // that come with it
};

// The player has it from now on; it starts with a spin. The answer is how clients read it.
Json::Object GiveBooster(Player& player, const Booster& booster);
// By how much this spin counts for the quest. The first one that is paid starts the next booster.
int64_t BoostFor(const SpinOutcome& outcome, const Json& quest);

}  // namespace backend::quest_map

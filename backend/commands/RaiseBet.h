#pragma once

#include <string_view>

#include "../slots/SpinListener.h"

namespace backend {

// Brings the news of a higher bet than the player's that has opened since the level whose bets they know, as
// soon as their coins last for some spins at it. By then they know those of their own level.
void TellOfHigherBet(SpinOutcome& outcome, Json& knownLevel, std::string_view news);

}  // namespace backend

#pragma once

#include <string>

#include "events/treasure_hunt/TreasureHuntEventConfig.h"

namespace debug {

// A level of the hunt as testers read it: what lies where, what is open, and what is still missing.
std::string WriteHuntLevel(const events::treasure_hunt::TreasureHuntEventLevel& level,
                           const std::vector<events::treasure_hunt::TreasureHuntMinigamesProgress>& games);

}  // namespace debug

#pragma once

#include "../slots/SpinListener.h"

namespace backend {

// The player's time is running there: advice, ads and questions wait for its end.
bool IsInDuel(const SpinOutcome& outcome);

}  // namespace backend

#pragma once

#include "../Player.h"

namespace backend {

// Gives turns of the great wheel beside that of the day.
void AddWheelSpins(Player& player, int64_t count);

}  // namespace backend

#pragma once

#include "../Player.h"

namespace backend {

// Gives boxes with plants: 1 is a free one, 2 bronze, 3 silver, 4 gold. They wait until there is a garden.
void AddPlantBoxes(Player& player, int type, int64_t count);

}  // namespace backend

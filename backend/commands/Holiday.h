#pragma once

#include "../Events.h"

namespace backend {

// Gives dice for the board of the holiday. They wait until there is one.
void AddDice(const Playing& who, int64_t count);

}  // namespace backend

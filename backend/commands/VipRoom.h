#pragma once

#include "../Commands.h"

namespace backend::VipRoom {

// Opens it to players who have enough coins.
bool IsOpen(Call& call);

}  // namespace backend::VipRoom

#pragma once

#include "../Deeds.h"

namespace backend::daily_challenge {

// For what the player does elsewhere than in a slot.
void Count(Call& call, Deed deed);

}  // namespace backend::daily_challenge

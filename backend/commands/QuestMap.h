#pragma once

#include "../Game.h"

namespace backend::quest_map {

// The quest that the player follows leads to the next level: how far they are, and what it brings.
void DescribeNextLevel(const Game& game, const Player& player, Json::Object& profile);

}  // namespace backend::quest_map

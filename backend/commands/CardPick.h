#pragma once

#include "../Player.h"

// Games of the card pick that other features give away. They wait for the player until it runs.
namespace backend::card_pick {

int64_t GamesOf(const Player& player);
void AddGame(Player& player);

}  // namespace backend::card_pick

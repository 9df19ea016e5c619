#pragma once

#include "../Events.h"
#include "../Rewards.h"

// What the games of the treasure hunt need of it.
namespace backend::hunt {

extern const Item spade;    // opens a cell of the meadow
extern const Item lantern;  // pays for the chest, and in the games for a second try

// Some cells hold icons of games. Once the player has a full row of them, the client opens that game, and
// does so again until the game has cleared the row at its end. A hunt that is over has no rows.
bool HasFullRow(const Playing& who, int game);
void SetRow(const Playing& who, int game, bool isFull);

// Whether the player has left a round of it in the middle. It waits in the next hunt, too.
bool IsRoundOpen(const Playing& who, int game);

}  // namespace backend::hunt

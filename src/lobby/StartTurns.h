#pragma once

#include "engine/Task.h"

namespace lobby {

// What comes by itself when the game has started, in the order of its turns.
enum class StartGuest { Offer, Game, Letter, Event };

// So that no windows come in a row, one of them comes at each start. The others wait for the next one, where
// the last that came is behind them all. What hands something over, such as a reward or the free turn of a
// wheel, doesn't ask, but uses the turn up. At the next start they come all the same, or who plays once a day
// would never hear of them. What follows from what the player does doesn't ask either.
//
//   if (co_await TakeTurnAtStart(StartGuest::Letter)) EmailSubscribeTimedWindow::Show();
//
// The answer comes when the lobby is free for a window. To who is back from a slot, only events come.
engine::Task<bool> TakeTurnAtStart(StartGuest guest);

}  // namespace lobby

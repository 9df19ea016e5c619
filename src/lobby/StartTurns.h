#pragma once

#include "engine/Task.h"

namespace lobby {

// What comes by itself when the game has started, in the order of its turns.
enum class StartGuest { Offer, Game, Letter, Event };

// So that no windows come in a row, one of them comes at each start. The others wait for the next one, where
// the last that came is behind them all. What hands something over, or follows from what the player does,
// needn't ask.
//
//   if (co_await TakeTurnAtStart(StartGuest::Letter)) EmailSubscribeTimedWindow::Show();
//
// The answer comes when the lobby is free for a window. Events also come when the player is back from a slot.
engine::Task<bool> TakeTurnAtStart(StartGuest guest);

}  // namespace lobby

#pragma once

#include "../slots/SpinListener.h"

namespace backend {

// The jackpot of the VIP slots, which their highest bet can win. It grows all the time, since others play for
// it, and a little more with the player's own bets. Where events come by the calendar, one of the others wins
// it within the hour.
//
// The player's record["jackpot"] holds "since" when it grows, what their bets have "saved", and of the
// "lastWin" its "amount" and "winnerId", none for the player's own. "set jackpot.winner 12" lets the person
// of that number win it now, "set jackpot.isDue true" the player's next spin.
namespace Jackpot {

int64_t AmountIn(Call& call);
// What the client is told when it opens a slot: which bets can win, and how much.
void Describe(Call& call, const Slot& slot, Json& configuration);
// A spin on a VIP slot. True when it has won.
bool PlayFor(SpinOutcome& outcome);

// One of the others, by their number among the people of a network, as clients are told of a win.
Json DescribeWinner(const Game& game, int64_t person, int64_t coins);
int64_t DrawWinner(Random& random);

}  // namespace Jackpot

}  // namespace backend

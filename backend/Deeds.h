#pragma once

#include <string>
#include <string_view>

#include "slots/SpinListener.h"

namespace backend {

// All that players are given tasks for: by missions, achievements and events.
enum class Deed {
  Spin,
  SpinOnMaxBet,
  BonusGame,
  FreeSpins,
  FortuneWheelSpin,
  BuyCoins,
  LevelUp,
  WinCoins,
  GetBigWin,
  WinCoinsInBonusGame,
  WinCoinsInFreeSpins,
  Get5OfAKind,
  WinCoinsInOneSpin,
  GetBonusGame,
  GetFreeSpins,
  Win
};

// How much of it a spin was. The wheel and purchases aren't spins: who asks for these counts them itself.
int64_t CountOf(Deed deed, const SpinOutcome& outcome);
// "Spin 20 times", in the player's language. The count may be a place for the client to fill in.
std::string TextOf(Deed deed, const Player& player, const std::string& count);

// A task that an event gives, as its state holds it. Coins in one spin are all or nothing. Clients have no
// name for plain wins: an error (std::invalid_argument).
Json::Object MakeTask(int id, Deed deed, int64_t goal);
// A task that asks for coins asks for more as the player's bets grow: its goal is multiplied by their scale.
int64_t GoalAt(int64_t scale, Deed deed, int64_t goal);
// What the client reads of it.
Json::Object DescribeTask(const Player& player, const Json& task);
// False when the spin wasn't of use, or the task is finished.
bool CountForTask(Json& task, const SpinOutcome& outcome);
bool IsFinished(const Json& task);

}  // namespace backend

/*
 * Counts a jackpot up between answers: the amount is worked out from the clock whenever it is
 * asked for, and each answer corrects the base and the speed.
 */
#include "JackpotData.h"

#include "engine/World.h"

namespace app {

static double Now() { return engine::World::Current().Now().real; }

JackpotData::JackpotData() { AssumeGrowth(); }

void JackpotData::AssumeGrowth() {
  constexpr int64_t someCoins = 10'000;
  _growth = someCoins;
  _isGrowthAssumed = true;
  _since = Now();
}

int64_t JackpotData::Amount() const {
  constexpr int64_t hour = 3600;
  // Whole coins a second: the assumed 10,000 give 2, and anything below 3600 gives 0.
  const int64_t coinsASecond = _growth / hour;
  return serverAmount + int64_t((Now() - _since) * double(coinsASecond));
}

// An answer below what the player sees is as good as a new jackpot.
void JackpotData::UpdateData(const JackpotData& newData) {
  const int64_t rise = newData.serverAmount - serverAmount;
  if (Amount() > newData.serverAmount) {
    if (rise != 0) AssumeGrowth();
  } else if (rise > 0) {
    // The first real rise replaces the guess: 7200 more coins make the growth 7200, not 17,200.
    if (std::exchange(_isGrowthAssumed, false)) _growth = 0;
    _growth += rise;
  }
  serverAmount = newData.serverAmount;
  winner = newData.winner;
}

}  // namespace app

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "framework/json/Json.h"

namespace events::mini_games {

// The games that hide in the meadow, by the numbers of their icons.
constexpr int WOF_MINI_GAME_ID = 100, MYSTERY_PICKS_MINI_GAME_ID = 101, REACH_THE_TOP_MINI_GAME_ID = 102;

// Each answer of the server is all that there is to know of a game. One that makes no sense is an error.

struct WOFMiniGameConfig {
  std::vector<int64_t> sectors;  // coins, clockwise
  int winSectorId = 0;           // where the wheel has stopped last
  int vipCurrency = 0;           // the item that pays for one more turn
  int64_t vipPrice = 0;

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(WOFMiniGameConfig, (), sectors, winSectorId, vipCurrency, vipPrice)
};

struct MysteryPicksMiniGameConfig {
  std::map<int, int64_t> opened;  // the coins of the items that the player has opened
  int64_t reward = 0;             // of them all
  std::vector<int64_t> couldBe;   // what the others have held, in their order; only at the end
  int stepsCount = 0;             // that are left
  std::vector<int64_t>
      futureRewards;  // what each item would hold in a second try; none when there is no other
  int tryAgainCurrency = 0;
  int64_t tryAgainPrice = 0;
  double multiplier = 0;  // of the second try

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(MysteryPicksMiniGameConfig, (), couldBe, stepsCount, futureRewards, tryAgainCurrency,
           tryAgainPrice, multiplier)
};

struct ReachTheTopMiniGameConfig {
  int stepsCount = 0;  // that are left
  int currentPos = 0;  // from 1 to the top, or beyond it; 0 is the ground
  int roll = 0;
  int64_t startPrize = 0;
  std::vector<int> multipliers;  // by how much each place raises the first prize
  int tryAgainCurrency = 0;
  int64_t tryAgainPrice = 0;  // 0 when there is no second try

  int Top() const { return int(multipliers.size()); }
  int MultiplierNow() const;
  int64_t PrizeNow() const { return startPrize * MultiplierNow(); }  // also after a fall
  int64_t TopPrize() const { return startPrize * multipliers.back(); }

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(ReachTheTopMiniGameConfig, (), stepsCount, currentPos, roll, startPrize, multipliers,
           tryAgainCurrency, tryAgainPrice)
};

}  // namespace events::mini_games

#pragma once

#include <cstdint>
#include <string>

#include "framework/json/Json.h"

namespace events {

// What players do in slots and elsewhere, and are rewarded for by several events.
enum class SlotXDailyMissionTypes {
  HANDLER_SPIN,
  HANDLER_SPIN_ON_MAX_BET,
  HANDLER_BONUS_GAME,
  HANDLER_FREE_SPINS,
  HANDLER_FORTUNE_WHEEL_SPIN,
  HANDLER_BUY_COINS,
  HANDLER_LEVEL_UP,
  HANDLER_WIN_COIN,
  HANDLER_GET_BIG_WIN,
  HANDLER_WIN_COIN_IN_BONUS_GAME,
  HANDLER_WIN_COIN_IN_FREE_SPINS,
  HANDLER_GET_5_OF_A_KIND,
  HANDLER_WIN_COIN_FOR_SPIN,
  HANDLER_GET_BONUS_GAME,
  HANDLER_GET_FREE_SPINS
};
DESCRIBE_ENUM(SlotXDailyMissionTypes, HANDLER_SPIN, HANDLER_SPIN_ON_MAX_BET, HANDLER_BONUS_GAME,
              HANDLER_FREE_SPINS, HANDLER_FORTUNE_WHEEL_SPIN, HANDLER_BUY_COINS, HANDLER_LEVEL_UP,
              HANDLER_WIN_COIN, HANDLER_GET_BIG_WIN, HANDLER_WIN_COIN_IN_BONUS_GAME,
              HANDLER_WIN_COIN_IN_FREE_SPINS, HANDLER_GET_5_OF_A_KIND, HANDLER_WIN_COIN_FOR_SPIN,
              HANDLER_GET_BONUS_GAME, HANDLER_GET_FREE_SPINS)

// A task of an event. The server counts how far the player has come.
struct SlotXDailyMission {
  int id = 0;
  std::string title, description;
  SlotXDailyMissionTypes type = SlotXDailyMissionTypes::HANDLER_SPIN;
  int64_t goal = 0;
  int64_t progress = 0;
  bool finished = false;
  bool started = false;

  double Part() const;                                       // 0 to 1
  std::string Text() const;                                  // "Win 2.5M coins"
  std::string ProgressText(bool isInPercent = false) const;  // "3/10", or "45%" of coins

  // An unknown type is an error.
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXDailyMission, (), id, title, description, goal, progress, finished, started)
};

}  // namespace events

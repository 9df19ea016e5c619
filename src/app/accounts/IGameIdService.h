#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/services/ServiceProvider.h"
#include "engine/Task.h"
#include "framework/values/DateTime.h"

namespace app {

struct GameIdStatus {
  bool allowedToGet = false;
  bool allowedToUse = false;
  bool allowedToEncouragement = false;
  int64_t availableReward = 0;  // coins that wait to be claimed
  std::vector<std::string> encourageAtEvents;
};

struct GameIdResult {
  bool success = false;
  std::string gameId;
  std::optional<framework::DateTime> validUntil;
  int64_t reward = 0;
  std::string message;
};

struct GameIdClaimRewardResult {
  bool success = false;
  int64_t reward = 0;
  std::string message;
};

// The Game ID: a short code with which players take their account along to another device. Its tasks end with
// an error when the server can't be asked.
class IGameIdService : public engine::Object {
 public:
  virtual engine::Task<GameIdStatus> InitializeAsync() = 0;
  virtual engine::Task<GameIdResult> GetGameIdAsync() = 0;
  virtual engine::Task<GameIdClaimRewardResult> ClaimRewardAsync() = 0;

  virtual bool AllowedToGet() const = 0;  // the player may see their own code
  virtual bool AllowedToUse() const = 0;  // or enter that of an account elsewhere
  // Whether and when the game may offer the code by itself. All is forbidden before the status is known.
  virtual bool AllowedToEncouragement() const = 0;
  virtual std::vector<std::string> EncourageAtEvents() const = 0;
  virtual bool CanShowPromo() const = 0;  // once a day
  virtual void ReportPromoShown() = 0;

  // The player came to this device by a code.
  virtual bool WasUsedLocally() const = 0;
  virtual void ResetUsedLocally() = 0;
};

namespace ServiceProvider {
inline constexpr Service<IGameIdService> gameId{"gameId"};
}

}  // namespace app

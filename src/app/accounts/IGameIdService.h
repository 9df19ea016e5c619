#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "app/features/Countdown.h"
#include "app/services/ServiceProvider.h"
#include "engine/Task.h"

namespace app {

// The player's own code.
struct GameIdResult {
  bool success = false;
  std::string gameId;                 // a secret: whoever has it gets the account
  std::optional<Countdown> timeLeft;  // nothing when it stays valid
  int64_t reward = 0;                 // for who uses it
  std::string message;                // why there is no code
};

// The Game ID: a short code with which players take their account along to another device.
class IGameIdService : public engine::Object {
 public:
  // Before the server has told, the player may do nothing.
  virtual bool AllowedToGet() const = 0;  // they may see their own code
  virtual bool AllowedToUse() const = 0;  // or enter that of an account elsewhere

  // An error when the server can't be asked.
  virtual engine::Task<GameIdResult> GetGameIdAsync() = 0;
};

namespace ServiceProvider {
inline constexpr Service<IGameIdService> gameId{"gameId"};
}

}  // namespace app

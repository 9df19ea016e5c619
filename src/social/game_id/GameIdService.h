#pragma once

#include <functional>
#include <vector>

#include "app/accounts/IGameIdService.h"
#include "engine/Event.h"

namespace social {

// What the server lets the player do with codes.
struct GameIdStatus {
  bool allowedToGet = false, allowedToUse = false;
  int64_t availableReward = 0;  // coins that wait for them
  // The game may offer the code by itself, at these moments.
  bool allowedToEncouragement = false;
  std::vector<std::string> encourageAtEvents;
  DESCRIBE(GameIdStatus, (), allowedToGet, allowedToUse, availableReward, allowedToEncouragement,
           encourageAtEvents)
};

class GameIdService : public app::IGameIdService {
 public:
  GameIdService();
  // That of the running game, already while the game starts; another one after each reset. There may be none.
  static GameIdService* Find();

  bool AllowedToGet() const override { return _status && _status->allowedToGet; }
  bool AllowedToUse() const override { return _status && _status->allowedToUse; }
  engine::Task<app::GameIdResult> GetGameIdAsync() override;

  // Goes on with the account to which a code belongs. An error when that isn't possible.
  engine::Task<> UseGameIdAsync(std::string gameId);
  // Thanks the player for a code that was used, once windows can open.
  engine::Task<> PayWaitingReward();
  // Offers the player their own code, once a day at most. Calls back when they have seen it, or at once.
  void Encourage(const std::string& eventId, std::function<void()> next);

 private:
  engine::Task<> AskForStatus();
  engine::Task<> ShowPromo(bool isAtStart, std::function<void()> next);

  std::optional<GameIdStatus> _status;  // none before the server has told
  app::GameIdResult _gameId;            // the last answer
  engine::Connections _connections;
  engine::TaskHandle _asking;
  engine::Tasks _tasks;
};

// The player came to this device by a code. The game logs them in to no network by itself then: it may belong
// to the account that they left behind.
namespace GameIdWasUsedLocally {

bool WasUsedLocally();
void SetUsedLocally();
void Reset();

}  // namespace GameIdWasUsedLocally

}  // namespace social

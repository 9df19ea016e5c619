#pragma once

#include <functional>
#include <memory>

#include "app/accounts/IGameIdService.h"
#include "app/player/UserServices.h"

namespace social {

// How the player sees it.
struct GameIdWindows {
  std::function<engine::Task<>(int64_t coins)> showThanks;  // ends when it is closed
  std::function<void(app::GameIdResult gameId)> queuePromo;
};

// Makes a Game ID service ready for the game: a reward that waits is paid first. From then on the player is
// offered the code when the server thinks it a good moment. The service registers itself with this as the end
// of its task:
//
//   co_return co_await GameIdServiceInitializer::InitializeAsync(service, userServices, windows);
class GameIdServiceInitializer : public engine::Object {
 public:
  // What goes wrong is logged, and the game goes on without.
  static engine::Task<std::shared_ptr<app::IGameIdService>> InitializeAsync(
      std::shared_ptr<app::IGameIdService> service, engine::Ref<app::UserServices> userServices,
      GameIdWindows windows);

  GameIdServiceInitializer(std::shared_ptr<app::IGameIdService> service, app::UserServices& userServices,
                           GameIdWindows windows);

 private:
  engine::Task<> PayWaitingReward();
  engine::Task<> OfferGameId(std::string eventId);
  bool MayOfferAt(const std::string& eventId) const;

  const std::shared_ptr<app::IGameIdService> _service;
  const GameIdWindows _windows;
  engine::Connection _promos;
  engine::Tasks _tasks;
};

}  // namespace social

#pragma once

#include "app/connection/IServerConnection.h"
#include "app/player/INotEnoughMoneyService.h"
#include "app/player/ServerKeyValuePreferences.h"

namespace slot_machine {

// Helps a player who has too few coins for a spin. Offers follow each other until the player can spin again;
// or free coins wait in the lobby, and the game goes there.
class NoMoneyHandler : public engine::Object {
 public:
  struct Services {
    engine::Ref<app::INotEnoughMoneyService> notEnoughMoney;
    engine::Ref<app::IServerConnection> connection;
    engine::Ref<app::ServerKeyValuePreferences> preferences;
  };

  // The handler of the running game.
  static NoMoneyHandler& Current();
  explicit NoMoneyHandler(Services services);

  void HandleNoMoney(engine::Ref<app::ISlotMachine> machine, std::function<bool()> cantSpin,
                     std::function<void()> onComplete);

 private:
  Services _services;
};

}  // namespace slot_machine

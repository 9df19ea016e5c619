#pragma once

#include "Bonus.h"
#include "app/features/ILobbyStartConrtoller.h"
#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Geometry.h"

namespace app {

// The lobby's own offers, which have to wait while it teaches the player.
class ILobbyPromoController {
 public:
  virtual ~ILobbyPromoController() = default;
  virtual bool IsTutorialComplete() const = 0;
};

// Hands the player the gift that the game's operators have for them, as soon as the lobby is there.
class AdminBonusController : public engine::Component, public ILobbyStartConrtoller {
 public:
  // The server hasn't told yet whether there is a gift.
  bool InProgress() const override { return _inProgress; }
  void OnStart() override { Run(Begin()); }

  // For gifts that the server has booked already.
  static void InformUserAboutReward(Bonus::Link reward);

  engine::Ref<ILobbyPromoController> lobbyPromoController;  // there may be none
  DESCRIBE(AdminBonusController, (Component), lobbyPromoController)

 private:
  engine::Task<> Begin();
  void GetAdminBonus();
  void OnBonus(const Bonus::Link& bonus);

  bool _inProgress = true;
  engine::Connections _connections;
};

}  // namespace app

#pragma once

#include "DwLobbyMap.h"
#include "lobby/LobbyPromoController.h"

namespace sibling::canal {

// What comes first in the park: a new find that somebody has asked for, then a task that is done, whose coins
// wait for the player. Else what every lobby has to offer.
class DwLobbyPromoController : public lobby::LobbyPromoController {
 public:
  void ProcessLobbyLoad() override { _first = Run(ShowFirst(true)); }
  bool IsShowingFirst() const override { return _first.IsRunning() || map->IsBusy(); }

  engine::Ref<DwLobbyMap> map;
  void OnStart() override;
  DESCRIBE(DwLobbyPromoController, (LobbyPromoController), map)

 private:
  engine::Task<> ShowFirst(bool withOffers);

  engine::TaskHandle _first;
  engine::Connection _loggedIn;
};

}  // namespace sibling::canal

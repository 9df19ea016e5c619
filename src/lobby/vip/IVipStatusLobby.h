#pragma once

#include "engine/Event.h"

namespace lobby {

// The player's VIP status, as the tiles of its slots see it. The component that shows the status in a lobby's
// scene is this, too.
class IVipStatusLobby {
 public:
  virtual ~IVipStatusLobby() = default;
  virtual bool IsVip() const = 0;
  virtual void OpenWindow() = 0;  // in which the player can become one

  engine::Event<> OnConfigUpdate;
};

}  // namespace lobby

#pragma once

#include "StarterBonusGame.h"
#include "themes/SlotVisit.h"

namespace themes::starter {

// A player who picks the second chest whenever there are some.
struct StarterVisit : SlotVisit {
  explicit StarterVisit(backend::Server& server) : SlotVisit(server, "Starter") {
    play = [this] {
      if (BonusGame().Owner().IsActive()) BonusGame().Pick(1);
    };
  }
  StarterBonusGame& BonusGame() {
    return *game.world.Root().Find<StarterBonusGame>(engine::SceneObject::Among::All);
  }
};

}  // namespace themes::starter

#pragma once

#include "MiniGameWindow.h"
#include "events/treasure_hunt/IHuntGames.h"

namespace events::mini_games {

// Lets the hunt open the games that it leads to.
class HuntGames : public treasure_hunt::IHuntGames {
 public:
  engine::Task<bool> Play(int game, std::string eventName) override {
    return MiniGameWindow::Play(game, std::move(eventName));
  }
};

}  // namespace events::mini_games

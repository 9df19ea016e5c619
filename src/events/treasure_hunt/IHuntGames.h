#pragma once

#include <string>

#include "app/services/Replaceable.h"
#include "engine/Task.h"

namespace events::treasure_hunt {

// The games to which the hunt leads: a full row of their icons opens one.
class IHuntGames : public app::Replaceable<IHuntGames> {
 public:
  // Plays a game, also one that the player has left in the middle, until its window is closed. False where it
  // can't be had; the hunt then goes on without it.
  virtual engine::Task<bool> Play(int /*game*/, std::string /*eventName*/) { co_return false; }
};

}  // namespace events::treasure_hunt

#pragma once

#include "engine/Event.h"
#include "engine/Ref.h"

namespace social {

// Tells Facebook of a few moments of the game, for as long as it lives.
class FBEventDispatcher : public engine::Object {
 public:
  FBEventDispatcher();

 private:
  engine::Connections _connections;
};

}  // namespace social

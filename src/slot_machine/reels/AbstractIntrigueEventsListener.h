#pragma once

#include "engine/Component.h"

namespace slot_machine {

// Told when the first reel of a spin keeps the player in suspense.
class AbstractIntrigueEventsListener : public engine::Component {
 public:
  virtual void OnIntrigueStart() = 0;
  DESCRIBE(AbstractIntrigueEventsListener, (Component))
};

}  // namespace slot_machine

#pragma once

#include "engine/Component.h"
#include "framework/json/Json.h"

namespace slot_machine {

// Adds what only the slot's theme knows to each request for a spin.
class AbstractMakeSpinExtraProvider : public engine::Component {
 public:
  virtual framework::JsonObject GetExtra() = 0;
  DESCRIBE(AbstractMakeSpinExtraProvider, (Component))
};

}  // namespace slot_machine

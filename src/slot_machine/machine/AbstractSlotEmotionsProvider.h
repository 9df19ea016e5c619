#pragma once

#include <memory>
#include <string>

#include "app/slot/IAction.h"
#include "app/slot/ISlotMachineSpinParameters.h"
#include "engine/Component.h"

namespace slot_machine {

// Has celebrations of its own, which it knows by their names.
class AbstractSlotEmotionsProvider : public engine::Component {
 public:
  using Action = std::shared_ptr<app::IAction>;
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  virtual Action GetEmotion(const std::string& name, Parameters parameters) = 0;  // none is possible
  DESCRIBE(AbstractSlotEmotionsProvider, (Component))
};

}  // namespace slot_machine

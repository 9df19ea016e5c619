#pragma once

#include "app/slot/SlotConfiguration.h"
#include "engine/Component.h"

namespace slot_machine {

// Changes a slot's rules before the machine takes them over, on a copy:
//
//   auto rules = std::make_shared<app::SlotConfiguration>(*result.configuration);
//   rules->payLines = ...;
//   result.SetNewConfiguration(rules);
class SlotConfigModifier : public engine::Component {
 public:
  virtual void ModifyConfig(app::SlotConfigurationResult& result) = 0;
  DESCRIBE(SlotConfigModifier, (Component))
};

}  // namespace slot_machine

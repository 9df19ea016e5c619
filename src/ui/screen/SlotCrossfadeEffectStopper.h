#pragma once

#include "engine/Component.h"

namespace ui {

// Ends the cross-fade that leads to its slot machine, as soon as that knows what to show.
class SlotCrossfadeEffectStopper : public engine::Component {
 public:
  void OnStart() override { Run(Wait()); }
  DESCRIBE(SlotCrossfadeEffectStopper, (Component))

 private:
  engine::Task<> Wait();
};

}  // namespace ui

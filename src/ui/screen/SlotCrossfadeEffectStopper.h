#pragma once

#include "engine/Component.h"

namespace ui {

// Ends the cross-fade that leads to its slot machine, as soon as that knows what to show. When the server
// keeps the machine waiting, the slot's own cover shows, which tells why and leads back.
class SlotCrossfadeEffectStopper : public engine::Component {
 public:
  double patience = 4;  // seconds

  void OnStart() override { Run(Wait()); }
  DESCRIBE(SlotCrossfadeEffectStopper, (Component), patience)

 private:
  engine::Task<> Wait();
};

}  // namespace ui

#pragma once

#include "IReelSpinAnimation.h"
#include "engine/Component.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace slot_machine {

// How the reels of a scene spin. The action that it makes turns a reel until it is stopped, by when the
// windows know where to land; it ends with the reel at rest there. It runs on this component, which must be
// active.
class SlotReelSpinAnimation : public engine::Component, public IReelSpinAnimation {
 public:
  virtual engine::Ref<IReelThinner> GetThinner() const = 0;
  // How long the reel takes to stop, where its icons are to light up before it does; else 0.
  virtual float GetStopAnimationDuration() const { return 0; }
  DESCRIBE(SlotReelSpinAnimation, (Component))
};

}  // namespace slot_machine

#pragma once

#include "app/slot/IAction.h"

namespace slot_machine {

class IReelWindowVisual;

class IReelSpinAnimationState {
 public:
  virtual ~IReelSpinAnimationState() = default;
  virtual bool IsIntrigue(int reelIndex) const = 0;
};

// The way in which a reel spins: it makes an action for each spin.
class IReelSpinAnimation {
 public:
  virtual ~IReelSpinAnimation() = default;
  virtual std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                        IReelSpinAnimationState& state) = 0;
};

}  // namespace slot_machine

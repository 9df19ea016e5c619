#pragma once

#include "SpinRotateAnimation.h"
#include "slot_machine/reels/AbstractReelWindow.h"

namespace slot_machine {

// Rolls a reel that a theme has built for itself. The sound comes when the reel has stopped.
class SeparateReelSpinAnimation : public engine::Component {
 public:
  virtual std::shared_ptr<app::IStoppableAction> CreateAnimation();

  SpinAnimationParams animationParameters;
  engine::Ref<AbstractReelWindow> reel;  // which brings its visual
  ReelWindowVisualLoopTotation loopRotation = ReelWindowVisualLoopTotation::RotateUpToDown;
  int itemsAbove = 3, itemsBelow = 3;  // rows beside the window
  DESCRIBE(SeparateReelSpinAnimation, (Component), animationParameters, reel, loopRotation, itemsAbove,
           itemsBelow)

 private:
  class Driver;
};

}  // namespace slot_machine

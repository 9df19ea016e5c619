#pragma once

#include "SlotReelSpinAnimation.h"
#include "app/slot/ExtraSpinAction.h"
#include "slot_machine/icons/ReelItemSubstitution.h"

namespace slot_machine {

// Base of the animations that roll a long band of icons through the window. In the end the icons that the
// reel is to show follow the ones that are still in sight.
class SlotReelRollAnimation : public SlotReelSpinAnimation {
 public:
  engine::Ref<IReelThinner> GetThinner() const override { return reelThinner; }

  ReelWindowVisualLoopTotation loopRotation = ReelWindowVisualLoopTotation::RotateUpToDown;
  engine::Ref<ReelThinner> reelThinner;
  engine::Ref<ReelItemSubstitution> reelItemSubstitution;
  bool useThinnerEverywhere = false;   // also for the icons on which the reel lands
  bool useThinnerOnStop = false;       // also for the icons at rest
  int itemsAbove = 3, itemsBelow = 3;  // rows beside the window
  float intrigueSpeed = 3;             // how much faster a reel turns while it keeps the player in suspense
  DESCRIBE(SlotReelRollAnimation, (SlotReelSpinAnimation), loopRotation, reelThinner, reelItemSubstitution,
           useThinnerEverywhere, useThinnerOnStop, itemsAbove, itemsBelow, intrigueSpeed)

 protected:
  class Band;
  class Roll;
};

// The band of icons of one spin.
class SlotReelRollAnimation::Band {
 public:
  Band(SlotReelRollAnimation& settings, IReelWindowVisual& visual, int reelIndex,
       IReelSpinAnimationState& state);

  void BeginRoll();
  // Puts the result above what is seen. A reel in suspense gets some rows more, from this place of the strip
  // on, counted from the result's first. Returns where the result stands in the window.
  engine::Vector3 AppendResult(int intrigueOffset);
  engine::Vector3 ResultPosition() const;
  void Rest();

  float SpeedFactor() const;
  IReelWindowVisual& Visual() const { return *_visual; }

 private:
  void SetupThinner(bool isUsed);

  engine::Ref<SlotReelRollAnimation> _settings;
  engine::Ref<IReelWindowVisual> _visual;
  int _reelIndex;
  engine::Ref<IReelSpinAnimationState> _state;
};

// Base of the actions.
class SlotReelRollAnimation::Roll : public app::StoppableAction, protected Band {
 public:
  Roll(SlotReelRollAnimation& settings, IReelWindowVisual& visual, int reelIndex,
       IReelSpinAnimationState& state)
      : StoppableAction(&settings), Band(settings, visual, reelIndex, state) {}
  void Stop() override { _stopRequested = true; }

 protected:
  float FrameSeconds() const;

  bool _stopRequested = false;
};

}  // namespace slot_machine

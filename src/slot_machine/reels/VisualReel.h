#pragma once

#include "ReelWindowVisual.h"
#include "engine/Component.h"
#include "slot_machine/spinning/SlotReelSpinAnimation.h"

namespace slot_machine {

// One or more reels that turn as one. Without a list the window on the same object is meant.
class VisualReel : public engine::Component {
 public:
  ReelWindowVisual& GetVisual() const { return *_visual; }

  // Where a reel is shown, or none.
  struct Place {
    engine::Ref<ReelWindowVisual> visual;
    int windowIndex = 0;
    explicit operator bool() const { return bool(visual); }
  };
  Place GetVisual(int reelNumber) const;

  engine::Ref<SlotReelSpinAnimation> spinAnimation;  // none leaves the choice to the machine
  std::vector<engine::Ref<IReelWindow>> reelWindows;

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(VisualReel, (Component), spinAnimation, reelWindows)

 private:
  std::unique_ptr<ReelWindowVisual> _visual;
};

}  // namespace slot_machine

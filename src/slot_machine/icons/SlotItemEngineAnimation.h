#pragma once

#include "SlotItemAbstractAnimation.h"
#include "engine/motion/ClipPlayer.h"

namespace slot_machine {

// Plays a clip, and stays as it ends.
class SlotItemEngineAnimation : public SlotItemAbstractAnimation {
 public:
  engine::Ref<engine::ClipPlayer> animation;
  DESCRIBE(SlotItemEngineAnimation, (SlotItemAbstractAnimation), animation)

 protected:
  engine::Task<> Process() override;
  void SetToInitialState() override;
};

}  // namespace slot_machine

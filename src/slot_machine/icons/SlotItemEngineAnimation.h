#pragma once

#include "SlotItemAbstractAnimation.h"
#include "engine/motion/ClipPlayer.h"

namespace slot_machine {

// Plays a clip; the icon stays as the clip leaves it.
class SlotItemEngineAnimation : public SlotItemAbstractAnimation {
 public:
  engine::Ref<engine::ClipPlayer> animation;
  DESCRIBE(SlotItemEngineAnimation, (SlotItemAbstractAnimation), animation)

 protected:
  engine::Task<> Process() override;
  void SetToInitialState() override;
};

}  // namespace slot_machine

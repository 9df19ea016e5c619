#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/video/VideoAnimation.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

// Shows a video over the icon, with a clip beside it; without a video the icon moves as long as the clip.
class SlotItemVideoAnimation : public SlotItemAbstractAnimation {
 public:
  engine::Ref<engine::VideoAnimation> movieTexture;
  engine::Ref<engine::ClipPlayer> parrallelAnimation;
  float waitBeforeStartVideo = 0;
  float waitBeforeDisableVideoAfterEnd = 0;

  void OnDisable() override;
  DESCRIBE(SlotItemVideoAnimation, (SlotItemAbstractAnimation), movieTexture, parrallelAnimation,
           waitBeforeStartVideo, waitBeforeDisableVideoAfterEnd)

 protected:
  engine::Task<> Process() override;
  void SetToInitialState() override;
};

}  // namespace slot_machine

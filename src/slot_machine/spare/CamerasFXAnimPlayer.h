#pragma once

#include "slot_machine/icons/SlotItemAbstractAnimation.h"
#include "slot_machine/reels/AbstractIntrigueEventsListener.h"

namespace slot_machine {

// Moves the whole picture when a spin begins to keep the player in suspense.
class CamerasFXAnimPlayer : public AbstractIntrigueEventsListener {
 public:
  void OnIntrigueStart() override { PlayIntrigueAnimation(); }
  void PlayIntrigueAnimation() {
    if (_intrigueAnimation) _intrigueAnimation->Play();
  }
  DESCRIBE(CamerasFXAnimPlayer, (AbstractIntrigueEventsListener), _intrigueAnimation, PlayIntrigueAnimation)

 private:
  engine::Ref<SlotItemAbstractAnimation> _intrigueAnimation;
};

}  // namespace slot_machine

#pragma once

#include "AbstractIntrigueEventsListener.h"
#include "SlotItemAbstractAnimation.h"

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

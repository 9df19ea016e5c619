#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace themes::fireandice {

// On each icon of the machine: steam rises from it when one half drives out the other.
class FireAndIceSlotIcon : public engine::Component {
 public:
  void PlayChangeSlotStateAnim() {
    if (Owner().IsActiveInHierarchy()) changeSlotStateAnimation->Play();
  }

  engine::Ref<slot_machine::SlotItemAbstractAnimation> changeSlotStateAnimation;
  DESCRIBE(FireAndIceSlotIcon, (Component), changeSlotStateAnimation)
};

// On the wild icon: the number by which it multiplies.
class FireAndIceSlotWildIcon : public engine::Component {
 public:
  void ShowMultiplier(int value);
  void HideMultiplier() { multiplyerAnimator->SetTrigger("Hide"); }

  engine::Ref<engine::ITextView> multiplyer;
  engine::Ref<engine::Animator> multiplyerAnimator;  // "Show" and "Hide"
  engine::Ref<engine::AudioClip> showMultiplyerSound;
  DESCRIBE(FireAndIceSlotWildIcon, (Component), multiplyer, multiplyerAnimator, showMultiplyerSound)
};

}  // namespace themes::fireandice

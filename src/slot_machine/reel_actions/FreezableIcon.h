#pragma once

#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

// On an icon that can be held: something closes around it, and opens when it is let go. Its animator has the
// triggers "wild_back_inner" and "wild_back_outer".
class FreezableIcon : public engine::Component {
 public:
  void ShowBackground();  // once, while the icon is shown
  void SkipBackground() { _wantsBackground = false; }
  void PlayStopAnimation();
  std::shared_ptr<app::IAction> CreateHideAction(float duration);

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::AudioClip> backgroundSound;
  engine::Ref<SlotItemAbstractAnimation> stopAnimation;

  void OnDisable() override { _wantsBackground = true; }
  DESCRIBE(FreezableIcon, (Component), animator, backgroundSound, stopAnimation)

 private:
  engine::Task<> Hide(float duration);

  bool _wantsBackground = true;
};

}  // namespace slot_machine

#pragma once

#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace themes::aqua {

// On an icon that can be held: a bubble closes around it, and bursts when it is let go.
class AquaFreezableIcon : public engine::Component {
 public:
  void ShowBackground();  // once, while the icon is shown
  void PlayStopAnimation();
  std::shared_ptr<app::IAction> CreateHideAction(float duration);

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::AudioClip> backgroundSound;
  engine::Ref<slot_machine::SlotItemAbstractAnimation> stopAnimation;

  void OnDisable() override { _hasBackground = false; }
  DESCRIBE(AquaFreezableIcon, (Component), animator, backgroundSound, stopAnimation)

 private:
  engine::Task<> Hide(float duration);

  bool _hasBackground = false;
};

}  // namespace themes::aqua

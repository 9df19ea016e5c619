#include "BonusGameFoundAnimation.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Drawable.h"

namespace slot_machine {

REGISTER(BonusGameFoundAnimationDisappear)
REGISTER(BonusGameFoundAnimationWithAnimator)

void BonusGameFoundAnimationDisappear::Play() {
  const auto picture = Owner().Get<engine::Drawable>();
  if (!picture) return;
  picture->color = sourceColor;
  engine::Tween::Value(*picture, &engine::Drawable::color, targetColor, duration).SetEase(easing);
}

void BonusGameFoundAnimationWithAnimator::Play() {
  if (const auto animator = Owner().Get<engine::Animator>()) animator->Play(stateName);
}

}  // namespace slot_machine

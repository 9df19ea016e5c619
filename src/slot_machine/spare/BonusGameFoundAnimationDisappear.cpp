/*
 * Sets the Drawable beside it to sourceColor, then tweens its colour to targetColor.
 */
#include "BonusGameFoundAnimationDisappear.h"

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Drawable.h"

namespace slot_machine {

REGISTER(BonusGameFoundAnimationDisappear)

void BonusGameFoundAnimationDisappear::Play() {
  const auto picture = Owner().Get<engine::Drawable>();
  if (!picture) return;
  // Without this reset a second Play would start from the colour the first one left.
  picture->color = sourceColor;
  engine::Tween::Value(*picture, &engine::Drawable::color, targetColor, duration).SetEase(easing);
}

}  // namespace slot_machine

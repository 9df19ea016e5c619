/*
 * Counts the lit bullets and fades the next one to the active colour. The count rises as the fade
 * starts, so a second call takes the following bullet even if the first is still fading.
 */
#include "SherlockBonusBulletsController.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"

namespace themes::sherlock {

REGISTER(SherlockBonusBulletsController)

void SherlockBonusBulletsController::Reset() {
  _bulletsActive = 0;
  for (const auto& bullet : bullets) bullet->color = inactiveColor;
}

void SherlockBonusBulletsController::ActivateNextBullet() {
  if (_bulletsActive == bullets.size()) return;
  engine::Tween::Value(*bullets[_bulletsActive++], &engine::Drawable::color, activeColor, activateTime)
      .SetEase(activateEase);
}

engine::Vector3 SherlockBonusBulletsController::GetNextBulletPos() const {
  // Once all are lit, the last one stays the goal: with five bullets, a count of 5 gives index 4.
  return bullets.at(std::min(_bulletsActive, bullets.size() - 1))->Owner().transform.WorldPosition();
}

}  // namespace themes::sherlock

#pragma once

#include "engine/motion/Ease.h"
#include "engine/picture/SpriteRenderer.h"

namespace themes::sherlock {

// A row that lights up one by one, with each key that is found.
class SherlockBonusBulletsController : public engine::Component {
 public:
  void Reset();
  void ActivateNextBullet();  // nothing more once all are lit
  engine::Vector3 GetNextBulletPos() const;

  std::vector<engine::Ref<engine::SpriteRenderer>> bullets;
  engine::Ease activateEase = engine::Ease::OutBounce;
  float activateTime = 0.5f;  // seconds
  engine::Color inactiveColor{1, 1, 1, 0.5f}, activeColor;
  DESCRIBE(SherlockBonusBulletsController, (Component), bullets, activateEase, activateTime, inactiveColor,
           activeColor)

 private:
  size_t _bulletsActive = 0;
};

}  // namespace themes::sherlock

/*
 * Declares the fighter's component, which the bonus game sets up once per fight and then drives by
 * animation triggers and damage.
 */
#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Particles.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/ProgressBar.h"

namespace themes::gladiators {

// One of the two in the ring, with what is left of his health.
class GladiatorsBonusGameGladiator : public engine::Component {
 public:
  // Must come before DoDamage, as it gives the health to subtract from and the maximum that the
  // bar is measured by.
  void Setup(int initHealth, bool isPlayer);
  void PlayHitAnim() const { animator->SetTrigger("win"); }
  void PlayDamageAnim() const { animator->SetTrigger("lose"); }
  void DoDamage(int damage);
  // What is left after the hits so far, which may be less than the bar still shows.
  int Health() const { return _health; }
  engine::Vector3 GetLabelPosition() const { return label->Owner().transform.WorldPosition(); }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::ProgressBar> progressBar;
  engine::Ref<engine::TextMesh> label;
  engine::Ref<engine::SceneObject> playerMark, opponentMark;
  // May be empty; DoDamage then skips the burst.
  engine::Ref<engine::Particles> sparks;
  float animLength = 1;  // seconds in which the bar sinks
  DESCRIBE(GladiatorsBonusGameGladiator, (Component), animator, progressBar, label, playerMark, opponentMark,
           sparks, animLength)

 private:
  void ShowData(int64_t health) const;

  // _health stays between 0 and its starting value as long as damage is not negative.
  int _maxHealth = 0, _health = 0;
  int64_t _shownHealth = 0;
  engine::Tween _sinking;
};

}  // namespace themes::gladiators

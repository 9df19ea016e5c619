#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"

// Stand beside the icons of the tall birds who have an act of their own, and of what it leaves behind.
namespace themes::cabaret {

// Base of those whose act is a state of their animator.
class CabaretPerformer : public engine::Component {
 public:
  engine::Vector3 PlaceOfSource() const { return source->transform.WorldPosition(); }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SceneObject> source;  // from where her kisses or feathers fly
  DESCRIBE(CabaretPerformer, (Component), animator, source)
};

// The parrot lady, who blows kisses.
class CabaretBigIcon2 : public CabaretPerformer {
 public:
  void PlayMechanicAnimation();

  engine::Ref<engine::AudioClip> kissSound;
  float kissSoundDelay = 0;  // seconds
  DESCRIBE(CabaretBigIcon2, (CabaretPerformer), kissSound, kissSoundDelay)

 private:
  engine::Task<> SoundKiss();
};

// The peacock, who opens a fan of feathers.
class CabaretBigIcon3 : public CabaretPerformer {
 public:
  void PlayMechanicAnimation() { animator->SetTrigger("fan"); }
  DESCRIBE(CabaretBigIcon3, (CabaretPerformer))
};

// What a kiss leaves behind.
class CabaretWildIcon : public engine::Component {
 public:
  void PlayShowAnimation() const;

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::AudioClip> showSound;
  DESCRIBE(CabaretWildIcon, (Component), animator, showSound)
};

}  // namespace themes::cabaret

#pragma once

#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"

namespace themes::rarure777 {

// A sign that lights up: for a win with a respin, and for one that was doubled.
class Rarure777X2 : public engine::Component {
 public:
  void PlayWinAnimation() const { Play("win", winSound); }
  void PlayWinRiskAnimation() const { Play("riskWin", riskWinSound); }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::AudioClip> winSound, riskWinSound;
  DESCRIBE(Rarure777X2, (Component), animator, winSound, riskWinSound)

 private:
  void Play(const std::string& trigger, const engine::Ref<engine::AudioClip>& sound) const;
};

}  // namespace themes::rarure777

#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"

namespace themes::gangsters {

// A playing card. Its code is the value and the letter of its suit: "10H".
class GangstersBonusGameCard : public engine::Component {
 public:
  void Show(const std::string& cardCode);
  void PlayWinAnim() { animator->SetTrigger("Win"); }
  void PlayLoseAnim() { animator->SetTrigger("Loss"); }

  engine::Ref<engine::TextMesh> redValue, blackValue;
  std::vector<engine::Ref<engine::SceneObject>> suits;  // D, H, C, S
  engine::Ref<engine::Animator> animator;
  DESCRIBE(GangstersBonusGameCard, (Component), redValue, blackValue, suits, animator)
};

}  // namespace themes::gangsters

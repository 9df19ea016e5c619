#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"

namespace themes::luckychilli {

// On the icon of a hot coin: the number that it bears.
class LuckyChilliBonusIcon : public engine::Component {
 public:
  void ShowCoins(int64_t coins);
  void HideCoins() { coinsLabel->Owner().SetActive(false); }
  void PlayAppearAnimation() { animator->SetTrigger("Appear"); }  // it has landed
  void GoToDark() { animator->SetTrigger("Dark"); }               // its coins have left it
  void GoToLight() { animator->SetTrigger("Lighting"); }

  engine::Ref<engine::TextMesh> coinsLabel;
  engine::Ref<engine::Animator> animator;
  DESCRIBE(LuckyChilliBonusIcon, (Component), coinsLabel, animator)
};

}  // namespace themes::luckychilli

#pragma once

#include "WOFXPresenter.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"

namespace sibling {

// A colour of the wheel: its level, and what the next one costs. A press always counts: who can't upgrade the
// colour wants to know why.
class WOFUpgradeItem : public engine::Component {
 public:
  void Show(const WOFXConfig::Color& color, const engine::Color& tint);
  void OnPress();

  engine::Ref<engine::SpriteRenderer> gem;
  engine::Ref<engine::ITextView> level, upgradeCost;
  engine::Ref<engine::SceneObject> greenArrow, grayArrow;
  DESCRIBE(WOFUpgradeItem, (Component), gem, level, upgradeCost, greenArrow, grayArrow, OnPress)

 private:
  int _color = 0;
};

}  // namespace sibling

#pragma once

#include "BaseUIComponent.h"
#include "CountedNumber.h"
#include "engine/motion/Tween.h"
#include "engine/touch/ProgressBar.h"
#include "ui/hints/LevelHint.h"

namespace lobby {

// The player's level, and how far the next one is.
class UILevelComponent : public BaseUIComponent {
 public:
  engine::Ref<ui::TextRunner> label;
  engine::Ref<engine::ProgressBar> progressBar;  // is there once it has something to show
  engine::Ref<ui::LevelHint> hint;
  engine::Ref<engine::SceneObject> effect;  // rides on the end of the bar while that grows

  void Init(Presenter presenter) override;
  DESCRIBE(UILevelComponent, (BaseUIComponent), label, progressBar, hint, effect)

 private:
  void UpdateData();
  float Progress() const;
  void Grow(float progress);

  CountedNumber _number;
  float _shown = 0;  // what the bar shows, or grows to
  engine::Tween _growth;
};

}  // namespace lobby

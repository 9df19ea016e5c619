#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/touch/ProgressBar.h"

namespace ui {

// Lets a progress bar grow with a flash at its end and a spark that runs along it.
class ProgressWithEffects : public engine::Component {
 public:
  void Init(int64_t value, int64_t maxValue);  // shows it at once
  // Calls back when the bar has grown that far, and at once when it is there. A smaller value is shown at
  // once; it calls back only where the bar was growing, and else with the next value.
  void UpdateValue(int64_t value, std::function<void()> onComplete = nullptr);

  engine::Ref<engine::ProgressBar> progressBar;
  engine::Ref<engine::SceneObject> effect, tailFX;
  float tailFXDuration = 1;  // in which it runs along a full bar
  float delay = 0;           // before it grows, while it comes into sight
  DESCRIBE(ProgressWithEffects, (Component), progressBar, effect, tailFX, tailFXDuration, delay)

 private:
  void Show(float part);
  void Complete();
  void RunSpark(float part);

  int64_t _maxValue = 1;
  engine::Tween _growth;
  std::vector<std::function<void()>> _waiting;
};

}  // namespace ui

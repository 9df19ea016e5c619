#pragma once

#include <functional>
#include <vector>

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"

namespace ui {

// Shows a number on drums that roll. Each drum has the digits round it, 36 degrees apart about its x axis.
class WheelTextRunnerView : public engine::Component {
 public:
  void ShowValue(int value);

  std::vector<engine::Ref<engine::SceneObject>> reels;  // one for each digit, the first one on the left
  float rotateDuration = 0.1f;
  engine::Curve interpolation = engine::Curve::Linear();
  DESCRIBE(WheelTextRunnerView, (Component), reels, rotateDuration, interpolation, ShowValue)
};

// Lets such a number run to its new value. One that is hidden meanwhile stays where it is and reports no end.
class WheelTextRunner : public engine::Component {
 public:
  void SetValue(int value) { view->ShowValue(value); }
  void Animate(int from, int to, std::function<void()> callback = nullptr, float seconds = 1);

  engine::Ref<WheelTextRunnerView> view;
  engine::Curve interpolation = engine::Curve::Linear();
  void OnDisable() override { _counting.Kill(); }
  DESCRIBE(WheelTextRunner, (Component), view, interpolation, SetValue)

 private:
  engine::Tween _counting;
};

}  // namespace ui

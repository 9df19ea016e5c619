#pragma once

#include <optional>

#include "engine/motion/AnimatedValues.h"
#include "engine/motion/AnimationClip.h"

namespace ui {

// Changes values of its object and of those below it while the screen is higher than wide.
class UprightLook : public engine::Component {
 public:
  engine::Animation::ByObject<std::string> set;  // object, value
  bool isForWide = false;                        // shown on a wide screen, too

  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(UprightLook, (Component), set, isForWide)

 private:
  bool _isUpright = false;
  std::optional<engine::AnimatedValues> _values;
};

}  // namespace ui

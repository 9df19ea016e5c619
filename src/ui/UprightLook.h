#pragma once

#include <optional>

#include "engine/motion/AnimatedValues.h"
#include "engine/motion/AnimationClip.h"

namespace ui {

// Changes values of its object and of those below it while the screen is higher than wide.
class UprightLook : public engine::Component {
 public:
  void SetForWide(bool isForWide);  // whether it shows on a wide screen, too

  engine::Animation::ByObject<std::string> set;  // object, value
  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(UprightLook, (Component), set)

 private:
  bool _isForWide = false;
  bool _isUpright = false;
  std::optional<engine::AnimatedValues> _values;
};

}  // namespace ui

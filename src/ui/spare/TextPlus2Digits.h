#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace ui {

// Shows a number up to 99 by pictures of its digits, with a plus sign close before them.
class TextPlus2Digits : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> plus;
  std::vector<engine::Ref<engine::SceneObject>> digits1, digits0;  // ten each, of tens and of ones

  void SetValue(int value);
  void OnCreate() override { _plusPosition = plus->transform.Position(); }
  DESCRIBE(TextPlus2Digits, (Component), plus, digits1, digits0, SetValue)

 private:
  engine::Vector3 _plusPosition;
};

}  // namespace ui

#pragma once

#include <vector>

#include "engine/Geometry.h"
#include "engine/SceneObject.h"

namespace ui {

// Shows a number from 0 to 99 with pictures of digits. Each place for a digit has ten, from 0 to 9.
class ImagesNumber : public engine::Component {
 public:
  using Digits = std::vector<engine::Ref<engine::SceneObject>>;

  int Value() const { return initialValue; }
  void SetValue(int value);
  void SetColor(const engine::Color& color);  // of the digits that are shown

  Digits left, right;    // of a number with two digits
  Digits center;         // of one with a single digit
  int initialValue = 0;  // animations may change it

  void OnStart() override { SetValue(initialValue); }
  void OnUpdate() override;
  DESCRIBE(ImagesNumber, (Component), left, right, center, initialValue, SetValue)

 private:
  int _shown = -1;
};

}  // namespace ui

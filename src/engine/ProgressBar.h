#pragma once

#include <vector>

#include "Component.h"
#include "Geometry.h"

namespace engine {

class Sprite;

// Fills its sprites from the left, or round, as far as its value says.
class ProgressBar : public Component {
 public:
  float Value() const { return _value; }
  void SetValue(float value);  // from 0 to 1; the fills have their new bounds at once

  // Of all its fills, in the world: effects ride on its right edge.
  Rect FillBounds() const;

  std::vector<Ref<Sprite>> fills;  // plain, sliced, tiled or clipped ones

  void OnCreate() override;
  DESCRIBE(ProgressBar, (Component), _value, fills, SetValue)

 private:
  void Show();

  float _value = 0;
};

}  // namespace engine

#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/picture/Fillable.h"

namespace engine {

// Shows a value from 0 to 1 by filling its pictures that far.
class ProgressBar : public Component {
 public:
  float Value() const { return _value; }
  void SetValue(float value);
  // The bounds of all fills, which fit the value at once: effects ride on the right edge.
  Rect FillBounds() const;

  std::vector<Ref<Fillable>> fills;

  void OnCreate() override { SetValue(_value); }
  DESCRIBE(ProgressBar, (Component), _value, fills, SetValue)

 private:
  float _value = 0;
};

}  // namespace engine

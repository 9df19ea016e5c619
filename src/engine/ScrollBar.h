#pragma once

#include "Event.h"
#include "ScrollArea.h"

namespace engine {

// A thumb on a track, which the player drags, and which shows how far a content is scrolled.
class ScrollBar : public Component {
 public:
  float Value() const { return _value; }  // from 0 to 1
  void SetValue(float value);
  void StepUp() { SetValue(_value - step); }
  void StepDown() { SetValue(_value + step); }
  Event<float> Moved;  // by the player or by code
  Event<> ThumbReleased;

  ScrollArea::Axis axis = ScrollArea::Axis::Y;
  Ref<TouchItem> thumb;
  float length = 1;  // that the thumb can go, right or down from its place at 0
  float step = 0.1f;
  Ref<ScrollArea> area;  // the two follow each other; may be none

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(ScrollBar, (Component), axis, thumb, length, step, area, _value, StepUp, StepDown)

 private:
  float _value = 0;
};

}  // namespace engine

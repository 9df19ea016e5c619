#pragma once

#include "ScrollArea.h"
#include "engine/Event.h"

namespace engine {

// A thumb on a track, which shows how far something is scrolled, and which the player drags.
class ScrollBar : public Component {
 public:
  float Value() const { return _value; }  // from 0 to 1
  void SetValue(float value);
  void StepUp() { SetValue(_value - step); }
  void StepDown() { SetValue(_value + step); }
  Event<float> Moved;
  Event<> ThumbReleased;

  ScrollArea::Axis axis = ScrollArea::Axis::Y;
  Ref<TouchItem> thumb;  // stands at the bar's origin for 0
  float length = 1;      // from there to its place for 1, right or down
  float step = 0.1f;
  Ref<ScrollArea> area;  // moves with the thumb; may be none

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(ScrollBar, (Component), axis, thumb, length, step, area, _value, SetValue, StepUp, StepDown)

 private:
  float Finger() const;  // as a value

  float _value = 0;
  float _grip = 0;  // from the thumb's place to the finger
  Connections _connections;
};

}  // namespace engine

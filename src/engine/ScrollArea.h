#pragma once

#include "Event.h"
#include "TouchItem.h"

namespace engine {

// A window onto a longer content, which the finger drags along one axis and which runs on a little when it is
// let go. Its touch item stands on its own object, with the content below it.
class ScrollArea : public Component {
 public:
  float Value() const { return _value; }  // from 0, the start of the content, to 1, its end
  void SetValue(float value);
  // Brings an object of the content to the start of the visible part.
  void ScrollTo(const SceneObject& target, double seconds = 0);
  void ScrollTo(float value, double seconds);
  void Stop();
  // The length that the content's colliders and pictures take up now.
  float MeasureContent() const;

  Event<float> Scrolled;
  Event<> Released;  // the finger has let go

  enum class Axis { X, Y };
  Axis axis = Axis::Y;
  Ref<SceneObject> content;
  float contentLength = 0;
  float visibleLength = 0;

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(ScrollArea, (Component), axis, content, contentLength, visibleLength, _value)

 private:
  float _value = 0;
};
DESCRIBE_ENUM(ScrollArea::Axis, X, Y)

}  // namespace engine

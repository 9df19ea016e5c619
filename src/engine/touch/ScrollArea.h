#pragma once

#include "TouchItem.h"
#include "engine/Event.h"

namespace engine {

// A window onto a longer content, which the finger drags along one axis, and which runs on a little when the
// finger lets go. The touch item of its own object takes the finger; the content lies below it.
class ScrollArea : public Component {
 public:
  float Value() const { return _value; }  // from 0, the start of the content, to 1, its end
  void SetValue(float value);
  // The content glides to this value, or is there at once.
  void ScrollTo(float value, double seconds = 0);
  // The same until an object of the content stands at the start of the visible part.
  void ScrollTo(const SceneObject& target, double seconds = 0);

  Event<float> Scrolled;
  Event<> Released;  // the finger has let go

  enum class Axis { X, Y };
  Axis axis = Axis::Y;
  Ref<SceneObject> content;
  float contentLength = 0;
  float visibleLength = 0;

  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override { Stop(); }
  DESCRIBE(ScrollArea, (Component), axis, content, contentLength, visibleLength, _value, SetValue)

 private:
  void BeginDrag();
  void Drag();
  void EndDrag();
  void Coast();
  void Stop();
  Task<> Glide(float to, double seconds);
  void Move(float way);
  float Range() const;
  float Finger() const;  // along the axis, towards the end of the content

  float _value = 0;
  float _range = 0, _shownLength = 0;  // for which the content was placed
  enum class State { Resting, Pressed, Dragging, Coasting } _state = State::Resting;
  float _finger = 0;
  float _speed = 0;  // a second
  bool _isPointerOver = false;
  TaskHandle _glide;
  Connections _connections;
};
DESCRIBE_ENUM(ScrollArea::Axis, X, Y)

}  // namespace engine

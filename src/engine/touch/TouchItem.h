#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace engine {

class Camera;

// What the player can press: a button, a tile, a list to drag. A Collider on the same object is its area.
// Pressing it also presses the items above it in the tree, so that a list is dragged by its tiles; but only
// the touched one is clicked.
class TouchItem : public Component {
 public:
  Event<> Pressed;
  Event<> Released;   // once for each press, wherever the finger lifts
  Event<> Clicked;    // pressed and released on the item, after Released
  Event<> PointerIn;  // over the item or one below
  Event<> PointerOut;

  bool IsPressed() const { return _isPressed; }
  // What follows tells of the last press, also after its end.
  int Finger() const { return _finger; }
  Vector2 ScreenPosition() const { return _screenPosition; }  // where that finger is, in pixels
  double PressTime() const { return _pressTime; }             // on the real clock
  // Where that finger points, in the space of an object.
  Vector2 PointIn(const SceneObject& space) const;

  // Presses and releases the item by code, whatever may cover it.
  void Click();
  // Releases the item now; the finger that still lies on it won't click it.
  void CancelPress();

  // The operations that a click calls by their names.
  struct Call {
    Ref<SceneObject> object;
    std::string operation;
    std::string argument;
    DESCRIBE(Call, (), object, operation, argument)
  };
  std::vector<Call> calls;
  DESCRIBE(TouchItem, (Component), calls, Click)

 private:
  friend class Touches;

  void Press(int finger, Vector2 pixel);
  bool Release();  // false when the item wasn't pressed any more
  void FinishClick();

  bool _isPressed = false;
  int _finger = 0;
  Vector2 _screenPosition;
  double _pressTime = 0;
  Ref<Camera> _camera;  // the one that shows the item
};

}  // namespace engine

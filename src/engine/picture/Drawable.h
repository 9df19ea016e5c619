#pragma once

#include <cstddef>

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace engine {

class Canvas;

// What is seen of an object. The cameras that show the object's layer draw it: what is nearer lies on top; at
// equal depth the higher sorting order does, then what comes later in the scene tree.
class Drawable : public Component {
 public:
  virtual Rect LocalBounds() const = 0;  // in the object's own space
  Rect Bounds() const;                   // in the world
  // Of all that is shown from an object down, in the world or in the space of another object.
  static Rect BoundsOf(const SceneObject& tree);
  static Rect BoundsOf(const SceneObject& tree, const SceneObject& space);

  // Whether a camera sees some of it now, drawn or not.
  bool IsSeen() const;

  Color color;
  int sortingOrder = 0;

  virtual void Draw(Canvas& canvas) = 0;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Stage;

  size_t _stageItem = 0;
};

}  // namespace engine

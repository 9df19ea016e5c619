#pragma once

#include <memory>

#include "Texture.h"
#include "engine/Geometry.h"

namespace engine {

// The part of a texture that shows one thing, in its size on the scene.
//
//   world.assets.Find<Sprite>("slots/classic/cherry")
//
// finds "pictures/slots/classic/cherry.png", or "cherry" in the atlas "pictures/slots/classic.json". What
// isn't loaded by name is kept by whoever made it.
class Sprite : public Object {
 public:
  explicit Sprite(std::shared_ptr<Texture> texture, float pixelsPerUnit = 100);
  Sprite(std::shared_ptr<Texture> texture, const Rect& area, float pixelsPerUnit);

  // In pixels; the borders stay as they are when the sprite is shown sliced.
  struct Borders {
    float left = 0, bottom = 0, right = 0, top = 0;
    DESCRIBE(Borders, (), left, bottom, right, top)
  };

  std::shared_ptr<Texture> texture;
  Rect area;  // of the texture, in pixels from its upper left corner
  float pixelsPerUnit;
  Vector2 pivot{0.5f,
                0.5f};  // where its object stands: 0, 0 is its lower left corner and 1, 1 the upper right one
  Borders borders;

  Vector2 Size() const { return area.Size() / pixelsPerUnit; }
  Rect Bounds() const;  // around the pivot
};

}  // namespace engine

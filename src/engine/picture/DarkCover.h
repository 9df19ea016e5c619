#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Drawable.h"
#include "Texture.h"

namespace engine {

// Darkens all that a camera sees below it, except for holes: maps hide unknown land so, and tutorials show
// where to tap.
class DarkCover : public Drawable {
 public:
  struct Hole {
    Vector2 center;  // in the object's own space
    float radius = 1;
    float softEdge = 0.2f;  // outside the radius, until it is dark
    Vector2 box{};          // from whose edge the radius counts: without one the hole is round

    float DistanceFromBox(Vector2 point) const;
    friend bool operator==(const Hole&, const Hole&) = default;
    DESCRIBE(Hole, (), center, radius, softEdge, box)
  };

  DarkCover() { color = {0, 0, 0, 0.7f}; }

  std::vector<Hole> holes;
  Vector2 size{40, 20};

  Rect LocalBounds() const override { return Rect::Around({}, size); }
  void Draw(Canvas& canvas) override;
  DESCRIBE(DarkCover, (), holes, color, size, sortingOrder)

 private:
  void Shade();
  void Cut(const Hole& hole, int width, int height);

  std::shared_ptr<Texture> _shade;
  std::vector<uint32_t> _pixels;  // of the shade while it is made
  std::vector<Hole> _shadedHoles;
  Vector2 _shadedSize;
};

}  // namespace engine

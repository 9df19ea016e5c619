#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "Path.h"
#include "Shape.h"
#include "Texture.h"

namespace engine {

class World;

// The letters of a shape. Fonts belong to the main thread, so the form of the letters is taken from them
// there.
struct Lettering {
  Lettering(World& world, const Shape& shape, float pixelsPerUnit);

  std::string path;                        // in hundredths of their size
  std::shared_ptr<const Texture> picture;  // instead of it, when some bring their own colours
};

// A shape as functions of a point around its centre, before it is turned. Edges, glows, shadows and slopes
// all follow from the distance.
class ShapeField {
 public:
  ShapeField(const Shape& shape, const std::optional<Lettering>& letters, float pixelsPerUnit);

  // To the edge, less than 0 inside, for the points of an area.
  using Distance = std::function<float(Vector2 point)>;
  Distance DistanceIn(const Rect& area) const;
  std::function<Color(Vector2 point)> paint;  // of emoji; others have none of their own
  float Radius() const { return _radius; }    // the farthest that the shape itself goes

 private:
  Distance _distance;
  float _radius, _pixelsPerUnit;
  std::shared_ptr<const Path> _path;
  float _line = 0, _reach = 0;  // of the path
};

}  // namespace engine

#pragma once

#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

// A path as SVG writes one, without arcs, in a field of 100 by 100 that is stretched to the size and has its
// middle at 0, 0. Its curves are straight pieces, too short to show corners.
class Path {
 public:
  struct Edge {
    Vector2 from, to;
  };

  // Either a line or an area with an inside.
  Path(const std::string& text, bool isLine, Vector2 size, float pixelsPerUnit);

  void MoveToMiddle();  // of the field

  // Where the line runs, or where the area ends.
  const std::vector<Edge>& Border() const { return _border; }
  // All that surrounds the area; parts of it may lie inside. A line has none.
  const std::vector<Edge>& Rounds() const { return _rounds; }

 private:
  class Reader;
  void FindBorder(float pixel);

  std::vector<Edge> _border, _rounds;
};

// How far points of an area are from the border of a path: less than 0 inside, and never more than a reach.
class PathField {
 public:
  PathField(const Path& path, const Rect& area, float reach, float pixelsPerUnit);
  float operator()(Vector2 point) const;

 private:
  Vector2 ToPixels(Vector2 point) const {
    return Vector2{point.x - _corner.x, _corner.y - point.y} * _pixelsPerUnit;
  }
  void Measure(const Path::Edge& edge, float reach);
  void FindInside(const Path& path);

  float _pixelsPerUnit;
  Vector2 _corner;
  int _width, _height;
  std::vector<float> _distances;
};

}  // namespace engine

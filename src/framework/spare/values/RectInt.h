#pragma once

#include "Vector2Int.h"

namespace framework {

// A rectangle in whole numbers, by its corner with the smaller ones. Its far edges belong to it.
struct RectInt {
  int32_t x = 0, y = 0, width = 0, height = 0;

  static RectInt FromMinMax(Vector2Int min, Vector2Int max) {
    const Vector2Int size = max - min;
    return {min.x, min.y, size.x, size.y};
  }
  static RectInt FromLTRB(int32_t left, int32_t top, int32_t right, int32_t bottom) {
    return FromMinMax({left, top}, {right, bottom});
  }

  Vector2Int Min() const { return {x, y}; }
  Vector2Int Max() const { return Min() + Vector2Int(width, height); }
  int32_t Left() const { return x; }
  int32_t Top() const { return y; }
  int32_t Right() const { return Max().x; }
  int32_t Bottom() const { return Max().y; }

  bool Contains(Vector2Int p) const {
    return p.x >= x && p.y >= y && int64_t(p.x) - x <= width && int64_t(p.y) - y <= height;
  }
  // Without a common part its size isn't positive.
  RectInt Intersect(const RectInt& rect) const {
    return FromMinMax(Vector2Int::Max(Min(), rect.Min()), Vector2Int::Min(Max(), rect.Max()));
  }
  friend bool operator==(const RectInt&, const RectInt&) = default;
  int32_t GetHashCode() const {
    return int32_t(uint32_t(y) + 31 * uint32_t(x) + 53 * uint32_t(width) + 73 * uint32_t(height) + 22103);
  }
};

}  // namespace framework

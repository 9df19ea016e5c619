/*
 * Adds free functions on the engine's rectangles: tests, measures and changes in place. The
 * changes overwrite the Rect they are given, except JoinRects, which takes its first one by value
 * and returns the result. Nothing here puts min and max back in order, so a rectangle with a
 * negative size stays so.
 */
#pragma once

#include "engine/Geometry.h"

namespace framework::RectHelper {

using engine::Rect;
using engine::Vector2;

inline bool Intersect(const Rect& one, const Rect& other) {  // also when they only touch
  return one.max.x >= other.min.x && one.max.y >= other.min.y && other.max.x >= one.min.x &&
         other.max.y >= one.min.y;
}
inline bool Contains(const Rect& one, const Rect& other) {
  return one.Contains(other.min) && one.Contains(other.max);
}
inline float GetArea(const Rect& r) { return (r.max.x - r.min.x) * (r.max.y - r.min.y); }
// The value is the growth of the whole side, half at each end: 0..10 with 4 becomes -2..12.
inline void ExpandRect(Rect& rect, float value) {
  const Vector2 half{value / 2, value / 2};
  rect = {rect.min - half, rect.max + half};
}
inline void AddOffset(Rect& rect, int left, int right, int top, int bottom) {
  rect = {rect.min - Vector2{float(left), float(top)}, rect.max + Vector2{float(right), float(bottom)}};
}
// What lies outside gets a negative size.
inline void Clamp(const Rect& borderRect, Rect& inOutRect) { inOutRect = inOutRect.Overlap(borderRect); }
inline Rect JoinRects(Rect r1, const Rect& r2) {
  r1.Add(r2);
  return r1;
}
inline void Flip(Rect& r, bool flipX, bool flipY) {  // about the origin
  // Negating swaps the ends, so the old max becomes the new min: 1..3 turns into -3..-1.
  if (flipX) r = {{-r.max.x, r.min.y}, {-r.min.x, r.max.y}};
  if (flipY) r = {{r.min.x, -r.max.y}, {r.max.x, -r.min.y}};
}
inline void RoundValues(Rect& rect) {
  const auto round = [](Vector2 v) { return Vector2{std::nearbyint(v.x), std::nearbyint(v.y)}; };
  rect = {round(rect.min), round(rect.max)};
}
inline void Scale(Rect& rect, float sx, float sy) {
  const Vector2 scale{sx, sy};
  rect = {rect.min * scale, rect.max * scale};
}
inline Vector2 GetClosestPointFrom(const Rect& r, Vector2 fromPoint) {
  // A point inside comes back unchanged. std::clamp needs min not above max, so a negative size is
  // not allowed here.
  return {std::clamp(fromPoint.x, r.min.x, r.max.x), std::clamp(fromPoint.y, r.min.y, r.max.y)};
}

}  // namespace framework::RectHelper

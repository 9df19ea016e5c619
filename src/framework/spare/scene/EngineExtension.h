/*
 * Works on vectors part by part, without changing its arguments, and lists the cells around a cell
 * by adding steps to it. No bounds are known here, so a caller with a grid must drop the
 * neighbours outside it.
 */
#pragma once

#include <array>
#include <cmath>

#include "engine/Geometry.h"

namespace framework::EngineExtension {

using engine::Vector2;
using engine::Vector3;

inline Vector2 Abs(const Vector2& v) { return {std::abs(v.x), std::abs(v.y)}; }
inline Vector3 Abs(const Vector3& v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }
// If a comparison fails, as with NaN, the part of b is taken.
inline Vector3 Min(const Vector3& a, const Vector3& b) {
  return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y, a.z < b.z ? a.z : b.z};
}
inline Vector3 Max(const Vector3& a, const Vector3& b) {
  return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y, a.z > b.z ? a.z : b.z};
}

// The cells beside a cell, from the one with the smaller y around.
inline std::array<Vector2, 4> GetNeighbors4(const Vector2& v, float stepX, float stepY) {
  return {v + Vector2{0, -stepY}, v + Vector2{stepX, 0}, v + Vector2{0, stepY}, v + Vector2{-stepX, 0}};
}
// Sides and corners take turns: the even entries are those of GetNeighbors4 in the same order, the
// odd ones the corners.
inline std::array<Vector2, 8> GetNeighbors8(const Vector2& v, float stepX, float stepY) {
  return {v + Vector2{0, -stepY},    v + Vector2{stepX, -stepY}, v + Vector2{stepX, 0},
          v + Vector2{stepX, stepY}, v + Vector2{0, stepY},      v + Vector2{-stepX, stepY},
          v + Vector2{-stepX, 0},    v + Vector2{-stepX, -stepY}};
}

}  // namespace framework::EngineExtension

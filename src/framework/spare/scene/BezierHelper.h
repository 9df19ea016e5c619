/*
 * Evaluates quadratic and cubic Bezier curves in closed form. The overloads for a span choose the
 * formula by the number of points, three or four, and refuse other numbers with an ArgumentError.
 * The points are those that draw the curve, which in general passes only through the first and the
 * last.
 */
#pragma once

#include <fmt/core.h>

#include <span>

#include "engine/Geometry.h"
#include "framework/values/Errors.h"

// Points on a curve that three or four points draw, and its direction there.
namespace framework::BezierHelper {

using engine::Vector3;

inline Vector3 GetPoint(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t) {
  // Below 0 this gives p0 and above 1 it gives p2. The weights add up to 1: at 0.5 they are 0.25,
  // 0.5 and 0.25.
  t = std::clamp(t, 0.0f, 1.0f);
  const float u = 1 - t;
  return p0 * (u * u) + p1 * (2 * u * t) + p2 * (t * t);
}
inline Vector3 GetPoint(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3, float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  const float u = 1 - t;
  return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}
inline Vector3 GetFirstDerivative(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t) {
  // For (0, 0), (1, 2), (2, 0) at 1.5 the weights are -1 and 3, which gives (2, -8).
  return (p1 - p0) * (2 * (1 - t)) + (p2 - p1) * (2 * t);  // also beyond its ends
}
inline Vector3 GetFirstDerivative(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3,
                                  float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  const float u = 1 - t;
  return (p1 - p0) * (3 * u * u) + (p2 - p1) * (6 * u * t) + (p3 - p2) * (3 * t * t);
}

// Marked noreturn because the callers below end with it and return no value after it.
[[noreturn]] inline void Refuse(size_t points) {
  throw ArgumentError(fmt::format("[BezierHelper] wrong curve points number: {}", points));
}
inline Vector3 GetPoint(std::span<const Vector3> curve, float t) {
  if (curve.size() == 4) return GetPoint(curve[0], curve[1], curve[2], curve[3], t);
  if (curve.size() == 3) return GetPoint(curve[0], curve[1], curve[2], t);
  Refuse(curve.size());
}
inline Vector3 GetFirstDerivative(std::span<const Vector3> curve, float t) {
  if (curve.size() == 4) return GetFirstDerivative(curve[0], curve[1], curve[2], curve[3], t);
  if (curve.size() == 3) return GetFirstDerivative(curve[0], curve[1], curve[2], t);
  Refuse(curve.size());
}

}  // namespace framework::BezierHelper

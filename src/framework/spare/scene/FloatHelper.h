#pragma once

#include <algorithm>
#include <cfloat>
#include <cmath>
#include <span>

#include "engine/Geometry.h"

// Compares numbers that may have lost their last digits.
namespace framework {

namespace FloatHelper {

inline bool Approximately(float a, float b) {
  return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * FLT_TRUE_MIN);
}
// Compares the first half of the values with the second half.
inline bool EqualFloats(std::span<const float> values) {
  const size_t half = values.size() / 2;
  return std::ranges::equal(values.first(half), values.subspan(half, half), Approximately);
}
inline bool EqualColor(const engine::Color& c1, const engine::Color& c2) {
  return EqualFloats(std::array{c1.r, c1.g, c1.b, c1.a, c2.r, c2.g, c2.b, c2.a});
}
inline bool EqualVector3(const engine::Vector3& v1, const engine::Vector3& v2) {
  return EqualFloats(std::array{v1.x, v1.y, v1.z, v2.x, v2.y, v2.z});
}

}  // namespace FloatHelper

namespace FloatExtension {

inline bool NearlyEqual(float value, float compareTo, float epsilon) {
  return value == compareTo || std::abs(value - compareTo) < epsilon;
}
inline bool IsInteger(float value, float epsilon) {
  return NearlyEqual(value, std::nearbyint(value), epsilon);
}

}  // namespace FloatExtension

}  // namespace framework

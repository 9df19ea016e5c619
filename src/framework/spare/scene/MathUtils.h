/*
 * Offers arithmetic on vectors, angles in degrees and rounding to powers of two.
 * AngleBetweenDirections subtracts two results of AngleFromDirection and brings the difference
 * back into one turn. The functions for powers work on the unsigned bits of an int, so they handle
 * the sign apart.
 */
#pragma once

#include <bit>
#include <numbers>

#include "engine/Geometry.h"

namespace framework {

namespace MathUtils {

using engine::Vector2;
using engine::Vector3;

inline Vector3 FromFloat(float param) { return {param, param, param}; }
inline Vector3 Add(const Vector3& vector, float addition) { return vector + FromFloat(addition); }
inline Vector3 Add(const Vector3& vector, const Vector2& addition) { return vector + Vector3(addition); }
inline Vector3 Clamp01(const Vector3& vector) {
  const auto clamp = [](float value) { return std::clamp(value, 0.0f, 1.0f); };
  return {clamp(vector.x), clamp(vector.y), clamp(vector.z)};
}

// Degrees, against the clock.
inline constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;
inline float AngleFromDirection(const Vector2& v) { return std::atan2(v.y, v.x) * degreesPerRadian; }
inline float AngleBetweenDirections(const Vector2& v1, const Vector2& v2) {  // from -180 to 180
  const float angle = AngleFromDirection(v2) - AngleFromDirection(v1);
  // Taking away whole turns makes -90 into 270, which the next line makes -90 again. The clamp
  // catches results that rounding puts just outside the turn.
  const float positive = std::clamp(angle - std::floor(angle / 360) * 360, 0.0f, 360.0f);
  return positive > 180 ? positive - 360 : positive;
}
inline Vector2 Rotate(const Vector2& v, float angle) {
  const float sin = std::sin(angle / degreesPerRadian), cos = std::cos(angle / degreesPerRadian);
  return {v.x * cos - v.y * sin, v.x * sin + v.y * cos};
}

}  // namespace MathUtils

namespace IntTools {

// The cast is needed because has_single_bit takes unsigned types only; 0 has no bit and is no
// power.
inline bool IsPowerOf2(int32_t v) { return std::has_single_bit(uint32_t(v)); }
// 0 for what is below 1; above the largest power that fits, the bits of the next one.
inline int32_t RoundUpPowerOf2(int32_t v) {
  return v <= 0 ? 0 : std::bit_cast<int32_t>(std::bit_ceil(uint32_t(v)));
}
inline int32_t RoundDownPowerOf2(int32_t v) {
  if (IsPowerOf2(v)) return v;
  // As unsigned, a negative number has its top bit set, so it must be sorted out before bit_floor.
  return v <= 0 ? 0 : int32_t(std::bit_floor(uint32_t(v)));
}

}  // namespace IntTools

}  // namespace framework

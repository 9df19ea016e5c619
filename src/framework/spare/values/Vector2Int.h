/*
 * Calculates with pairs of whole numbers and converts them to and from engine vectors and text.
 * Sums and products are worked out in unsigned numbers, where overflow is defined, and turned back
 * in one place; differences and negation are built on these two.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "framework/values/StringConverter.h"

namespace framework {

// A cell, a step or a size in whole numbers. Sums that don't fit wrap around.
struct Vector2Int {
  int32_t x = 0, y = 0;

  Vector2Int() = default;
  Vector2Int(int32_t x, int32_t y) : x(x), y(y) {}
  // Fractions are cut off towards zero, so -1.5 becomes -1. The numbers must fit 32 bits.
  explicit Vector2Int(const engine::Vector2& v) : x(int32_t(v.x)), y(int32_t(v.y)) {}
  operator engine::Vector2() const { return {float(x), float(y)}; }

  Vector2Int Moved(int32_t dx, int32_t dy) const { return *this + Vector2Int(dx, dy); }
  friend Vector2Int operator-(Vector2Int v) { return v * -1; }
  friend Vector2Int operator+(Vector2Int a, Vector2Int b) {
    return Wrapped(uint32_t(a.x) + uint32_t(b.x), uint32_t(a.y) + uint32_t(b.y));
  }
  // Right even for the smallest number, whose negation wraps to itself, since the sum wraps as
  // well.
  friend Vector2Int operator-(Vector2Int a, Vector2Int b) { return a + -b; }
  friend Vector2Int operator*(Vector2Int v, int32_t factor) {
    return Wrapped(uint32_t(v.x) * uint32_t(factor), uint32_t(v.y) * uint32_t(factor));
  }
  friend Vector2Int operator*(int32_t factor, Vector2Int v) { return v * factor; }
  friend engine::Vector2 operator*(Vector2Int v, float factor) { return engine::Vector2(v) * factor; }
  friend Vector2Int operator/(Vector2Int v, int32_t divisor) {  // by 0 it is none
    if (divisor == 0) return {};
    // Divides in 64 bits because the smallest number by -1 doesn't fit 32; it wraps back to
    // itself. Otherwise it cuts towards zero: -3 / 2 is -1.
    return Wrapped(uint32_t(int64_t(v.x) / divisor), uint32_t(int64_t(v.y) / divisor));
  }
  friend bool operator==(Vector2Int a, Vector2Int b) { return a.x == b.x && a.y == b.y; }
  friend bool operator==(Vector2Int a, const engine::Vector2& b) { return engine::Vector2(a) == b; }

  // Works on each coordinate by itself: (1, 5) and (3, 2) give (1, 2), which is neither of them.
  static Vector2Int Min(Vector2Int a, Vector2Int b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
  static Vector2Int Max(Vector2Int a, Vector2Int b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

  std::string ToJsonString() const {  // 3,-2
    return StringConverter::ToString(x) + "," + StringConverter::ToString(y);
  }
  static Vector2Int FromJsonString(std::string_view str) {  // what follows the second number is ignored
    const size_t comma = str.find(',');
    if (comma == str.npos) throw FormatError("Two numbers expected: " + std::string(str));
    const std::string_view rest = str.substr(comma + 1);
    return {StringConverter::ToInt32(str.substr(0, comma)),
            StringConverter::ToInt32(rest.substr(0, rest.find(',')))};
  }
  // Equal vectors agree, but different ones may too: (0, 31) and (1, 0) both give 22134.
  int32_t GetHashCode() const { return int32_t(uint32_t(y) + 31 * uint32_t(x) + 22103); }

  DESCRIBE(Vector2Int, (), x, y)

 private:
  static Vector2Int Wrapped(uint32_t x, uint32_t y) { return {int32_t(x), int32_t(y)}; }
};

}  // namespace framework

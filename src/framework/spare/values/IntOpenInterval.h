#pragma once

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>

#include "framework/values/Errors.h"

namespace framework {

// Whole numbers from one on and up to another, which doesn't belong to it. Either end may be open.
struct IntOpenInterval {
  std::optional<int32_t> start, end;

  static IntOpenInterval Create(int32_t start, int32_t end) { return {start, end}; }
  static IntOpenInterval CreateLowerBound(int32_t start) { return {start, {}}; }
  static IntOpenInterval CreateUpperBound(int32_t end) { return {{}, end}; }

  bool IsInRange(int32_t item) const { return (!start || item >= *start) && (!end || item < *end); }
  // Also when they only touch.
  bool Overlaps(const IntOpenInterval& other) const {
    return (!start || !other.end || *start <= *other.end) && (!end || !other.start || *end >= *other.start);
  }
  static IntOpenInterval Merge(const IntOpenInterval& int1, const IntOpenInterval& int2) {
    if (!int1.Overlaps(int2)) throw ArgumentError("Interval ranges do not overlap.");
    IntOpenInterval merged;
    if (int1.start && int2.start) merged.start = std::min(*int1.start, *int2.start);
    if (int1.end && int2.end) merged.end = std::max(*int1.end, *int2.end);
    return merged;
  }
};

// What lies between two numbers, whichever is the smaller one.
struct Diapason {
  float a = 0, b = 0;

  float Min() const { return a < b ? a : b; }
  float Max() const { return a > b ? a : b; }
  float Length() const { return std::abs(a - b); }
  float Center() const { return (a + b) * 0.5f; }
  void InverseSign() {
    a = -a;
    b = -b;
  }
  bool Contains(float value) const { return value >= Min() && value <= Max(); }
  bool ContainsStrict(float value) const { return value > Min() && value < Max(); }
  float Clamp(float value) const { return std::clamp(value, Min(), Max()); }
  bool TryClamp(float& value) const {  // true at its ends and beyond
    const bool clamps = !ContainsStrict(value);
    value = Clamp(value);
    return clamps;
  }
  std::string ToString() const { return fmt::format("[Diapason: a={}, b={}]", a, b); }
};

}  // namespace framework

#pragma once

#include <optional>
#include <vector>

#include "engine/Describe.h"

namespace engine {

// A value over time, drawn by hand: [[0, 0], [0.5, 2], [1, 1]] in a content file. Before its first key and
// after its last one it stays what it is there.
struct CurveKey {
  float time = 0, value = 0;
  std::optional<float> slopeIn = {}, slopeOut = {};  // without one the way to the next key is straight
  DESCRIBE(CurveKey, (), time, value, slopeIn, slopeOut)
};

struct Curve : std::vector<CurveKey> {
  using vector::vector;
  static Curve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);
  static Curve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

  float Evaluate(float time) const;  // 0 without keys
  float LastTime() const { return empty() ? 0 : back().time; }
};

}  // namespace engine

#pragma once

#include <cmath>

#include "framework/values/DateTime.h"
#include "framework/values/Errors.h"

namespace framework {

// Follows a value smoothly: the nearer its coefficient is to 1, the slower.
class LowPassFilter {
 public:
  LowPassFilter(float initialState, float coefficient) : _state(initialState), _coefficient(coefficient) {
    if (!(coefficient >= 0 && coefficient <= 1)) throw OutOfRangeError("Coefficient must be in range 0..1");
  }
  void SetState(float value) { _state = value; }
  float GetFilteredValue(float value) { return _state = _state * _coefficient + (1 - _coefficient) * value; }

 private:
  float _state;
  float _coefficient;
};

// Halves again and again in the same time.
struct Decay {
  DateTime startTime;
  TimeSpan halfLife;
  double GetRemainingFraction(const DateTime& when) const {
    return std::exp2(-double((when.time - startTime.time).count()) / double(halfLife.count()));
  }
};

}  // namespace framework

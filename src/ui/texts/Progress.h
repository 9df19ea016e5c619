#pragma once

#include <algorithm>
#include <cmath>

#include "ShortNumber.h"

// How far something has come that is to be done. Nothing unfinished reads as if it were done.
namespace ui {

// In percent, for a text with so many digits after the dot: 24,999 of 25,000 are 99.9.
inline double PercentOf(double part, int digitsAfterDot = 0) {
  return part < 1 ? std::min(part * 100, 100 - std::pow(10., -digitsAfterDot)) : 100;
}

// As a short number: 24,999 of 25,000 are "24.99K".
inline std::string ShortProgress(int64_t progress, int64_t goal) {
  int64_t lastDigit = 1;  // that such a number shows
  for (int64_t size = 1000; progress < goal && progress >= size; size *= 1000) lastDigit = size / 100;
  return ShortNumber(progress - progress % lastDigit);
}

}  // namespace ui

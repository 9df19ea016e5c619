/*
 * Clamps a value to 0 to 1 and hands it to each fill that is set; empty references are skipped,
 * also for the bounds.
 */
#include "ProgressBar.h"

#include <algorithm>

#include "engine/TypeInfo.h"

namespace engine {

REGISTER(ProgressBar)

void ProgressBar::SetValue(float value) {
  _value = std::clamp(value, 0.f, 1.f);
  for (const auto& fill : fills)
    if (fill) fill->SetFill(_value);
}

Rect ProgressBar::FillBounds() const {
  Rect bounds;
  for (const auto& fill : fills)
    if (fill) bounds.Add(fill->Bounds());
  return bounds;
}

}  // namespace engine

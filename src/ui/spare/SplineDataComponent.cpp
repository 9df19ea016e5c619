/*
 * Changes one point of a way that may have moved; an index out of range is logged and changes
 * nothing.
 */
#include "SplineDataComponent.h"

#include "framework/log/Log.h"

namespace ui {

REGISTER(SplineDataComponent)
REGISTER(SplineDataComponentWrapper)

void SplineDataComponentWrapper::SetPointOnPathGlobal(const engine::Vector3& point, int index) {
  if (index < 0 || index >= Length()) return framework::Log::Error("Index out of range. Index: {0}", index);
  // GetPosition adds the offset again: with a shift of 3, a point at 10 is kept as 7.
  spline->path[size_t(index)] = point - Offset();
}

}  // namespace ui

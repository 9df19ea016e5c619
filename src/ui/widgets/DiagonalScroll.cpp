/*
 * Places the content on a slope, with x and y each the value times its own speed, and keeps the
 * wished position between -_endLimit and _startLimit.
 */
#include "DiagonalScroll.h"

namespace ui {

REGISTER(DiagonalScroll)

engine::Vector3 DiagonalScroll::CalculatePositionForValue(float value) const {
  return {xSpeed * value, ySpeed * value, movedTransform->transform.Position().z};
}

void DiagonalScroll::OnMoveScroll() {
  if (WishedPos() > _startLimit) SetWishedPos(_startLimit);
  if (WishedPos() < -_endLimit) SetWishedPos(-_endLimit);
}

}  // namespace ui

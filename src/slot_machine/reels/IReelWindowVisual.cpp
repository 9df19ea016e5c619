/*
 * Brings the band of icons to rest and tells whether it rests; Rest clears the movement first,
 * then resets the icons.
 */
#include "IReelWindowVisual.h"

namespace slot_machine {

void IReelWindowVisual::Rest() {
  velocity = position = _offset = {};
  loopRotation = ReelWindowVisualLoopTotation::None;
  isMoveEnable = true;
  Reset();
}

bool IReelWindowVisual::IsAtRest() const {
  const engine::Vector3 nowhere;
  return isMoveEnable && velocity == nowhere && position == nowhere && _offset == nowhere;
}

}  // namespace slot_machine

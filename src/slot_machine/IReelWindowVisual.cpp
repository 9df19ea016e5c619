/*
 * Stops the band and clears its motion before the implementation's own Reset.
 */
#include "IReelWindowVisual.h"

namespace slot_machine {

void IReelWindowVisual::Rest() {
  velocity = position = _offset = {};
  loopRotation = ReelWindowVisualLoopTotation::None;
  isMoveEnable = true;
  Reset();
}

}  // namespace slot_machine

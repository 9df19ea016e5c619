/*
 * Places an icon either on a row or at a free position, such as one between two rows.
 */
#include "SlotReelLayout.h"

#include "engine/SceneObject.h"

namespace slot_machine {

REGISTER(SlotReelLayout)

void SlotReelLayout::SetLocalPosition(app::IReelItem& item, int row) const {
  // With itemSize (0, -1) row 2 is at (0, -2).
  item.GameObject().transform.SetPosition(CalcLocalPosition(row));
}

void SlotReelLayout::SetLocalPosition(app::IReelItem& item, const engine::Vector3& position) const {
  item.GameObject().transform.SetPosition(position);
}

}  // namespace slot_machine

#pragma once

#include "IReelWindow.h"
#include "engine/Component.h"

namespace slot_machine {

// Rows at even distances.
class SlotReelLayout : public engine::Component, public IReelLayout {
 public:
  engine::Vector2 CalcLocalPosition(int row) const override { return itemSize * float(row); }
  void SetLocalPosition(app::IReelItem& item, int row) const override;
  void SetLocalPosition(app::IReelItem& item, const engine::Vector3& position) const override;

  engine::Vector2 itemSize{0, -1};  // the way from one row to the next
  DESCRIBE(SlotReelLayout, (Component), itemSize)
};

}  // namespace slot_machine

#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace lobby {

// Stands in a slot that is decorated otherwise when it belongs to the VIP slots. The one VIP slot so far is
// always one, so it needs none.
class VipSlotItemsSwitcher : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> slotItems, vipSlotItems;
  void OnStart() override { Run(Choose()); }
  DESCRIBE(VipSlotItemsSwitcher, (Component), slotItems, vipSlotItems)

 private:
  engine::Task<> Choose();
};

}  // namespace lobby

#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace lobby {

// Decorates a slot otherwise while it belongs to the VIP slots.
class VipSlotItemsSwitcher : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> slotItems, vipSlotItems;
  void OnStart() override { Run(Choose()); }
  DESCRIBE(VipSlotItemsSwitcher, (Component), slotItems, vipSlotItems)

 private:
  engine::Task<> Choose();
};

}  // namespace lobby

#pragma once

#include "app/slot/IReelItem.h"
#include "app/slot/ItemLocation.h"
#include "engine/Component.h"

namespace slot_machine {

// Holds icons that stand over cells of the reels.
class ItemsContainer : public engine::Component {
 public:
  virtual engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const = 0;  // or none
  DESCRIBE(ItemsContainer, (Component))
};

}  // namespace slot_machine

#pragma once

#include "app/slot/IReel.h"
#include "engine/Component.h"

namespace slot_machine {

// A strip made by hand, which shows until the server's comes.
class SlotReel : public engine::Component, public app::IReel {
 public:
  int GetItemIdByIndex(int index) const override;
  int Count() const override { return int(items.size()); }
  std::vector<int> GetItems(int index, int count) const override;
  void ReplaceAll(int oldItemId, int newItemId) override;

  std::vector<int> items;
  DESCRIBE(SlotReel, (Component), items)
};

}  // namespace slot_machine

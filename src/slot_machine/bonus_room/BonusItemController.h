#pragma once

#include "engine/Geometry.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"

namespace slot_machine {

// Counts what the player has left in a bonus game, such as bullets or picks.
class BonusItemController : public engine::Component {
 public:
  int ItemsCount() const { return _itemsCount; }
  void SetItemsCount(int count);
  void UseItem() { SetItemsCount(std::max(_itemsCount - 1, 0)); }
  void AddItem() { SetItemsCount(_itemsCount + 1); }
  engine::Vector3 GetItemsPos() const { return itemsIcon->transform.WorldPosition(); }

  engine::Ref<engine::ITextView> itemsCountLabel;
  engine::Ref<engine::SceneObject> itemsIcon;  // where further ones fly to
  DESCRIBE(BonusItemController, (Component), itemsCountLabel, itemsIcon, UseItem, AddItem)

 private:
  int _itemsCount = 0;
};

}  // namespace slot_machine

/*
 * Finds a bottle by its number among the children and passes set-up, shots and position queries on
 * to it, by way of Item.
 */
#include "ItemsToShootController.h"

#include "framework/values/Errors.h"

namespace slot_machine {

REGISTER(ItemsToShootController)

void ItemsToShootController::UpdateGame(const engine::Ref<IBonusGameShoot>& game) {
  for (int id = 0; id < Count(); ++id) Item(id).UpdateData(game, id);
}

engine::TaskHandle ItemsToShootController::ShootBottle(int id) const {
  auto& item = Item(id);
  return item.Run(item.ProcessAnimation());
}

engine::Vector3 ItemsToShootController::GetPosition(int id) const {
  return Item(id).Owner().transform.WorldPosition();
}

// With three children, 0 to 2 are valid, while -1 and 3 throw before Child is reached.
BonusItemToShoot& ItemsToShootController::Item(int id) const {
  if (id < 0 || id >= Count()) throw framework::ArgumentError("Wrong bottle id: " + std::to_string(id));
  return *Owner().Child(size_t(id)).Get<BonusItemToShoot>();
}

}  // namespace slot_machine

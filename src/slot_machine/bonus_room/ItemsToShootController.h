#pragma once

#include "BonusItemToShoot.h"
#include "engine/Geometry.h"

namespace slot_machine {

// The things to shoot at: the objects right below its own, numbered in their order.
class ItemsToShootController : public engine::Component {
 public:
  void UpdateGame(const engine::Ref<IBonusGameShoot>& game);  // sets them all up again
  int Count() const { return int(Owner().ChildCount()); }
  // `co_await` waits until it has fallen.
  engine::TaskHandle ShootBottle(int id) const;
  engine::Vector3 GetPosition(int id) const;

  DESCRIBE(ItemsToShootController, (Component))

 private:
  BonusItemToShoot& Item(int id) const;
};

}  // namespace slot_machine

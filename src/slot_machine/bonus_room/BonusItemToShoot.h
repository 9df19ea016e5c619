#pragma once

#include "engine/SceneObject.h"

namespace slot_machine {

// A bonus game in which things are shot at. It decides what a shot brings.
class IBonusGameShoot {
 public:
  virtual ~IBonusGameShoot() = default;
  virtual void Shoot(int item) = 0;
};

// A thing to shoot at, once in each game. Each theme's falls in its own way.
class BonusItemToShoot : public engine::Component {
 public:
  virtual void UpdateData(engine::Ref<IBonusGameShoot> game, int id);  // for a new game
  virtual engine::Task<> ProcessAnimation() = 0;                       // the shot has hit
  void ShootItem();                                                    // the player touches it

  DESCRIBE(BonusItemToShoot, (Component), ShootItem)

 protected:
  engine::Ref<IBonusGameShoot> _game;

 private:
  int _id = 0;
};

}  // namespace slot_machine

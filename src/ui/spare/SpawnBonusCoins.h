#pragma once

#include "engine/SceneObject.h"

namespace ui {

// Throws coins from one place to another, each on a way of its own: up at first, and from below at the end.
class SpawnBonusCoins : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> coin;  // a model
  engine::Ref<engine::SceneObject> coinsStartPos, coinsFinalPos;
  float pathTime = 1.25f;
  int coinsCount = 7;
  float coinScaleTime = 0.25f;  // in which a coin grows, and shrinks at the end

  void SpawnCoins() { Run(Spawn()); }
  DESCRIBE(SpawnBonusCoins, (Component), coin, coinsStartPos, coinsFinalPos, pathTime, coinsCount,
           coinScaleTime, SpawnCoins)

 private:
  engine::Task<> Spawn();
  void Throw();
};

}  // namespace ui

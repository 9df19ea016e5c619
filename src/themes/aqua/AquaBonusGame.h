#pragma once

#include "slot_machine/bonus/FindingGame.h"

namespace themes::aqua {

// The player searches a sunken cabin. Light falls on the place of the last find.
class AquaBonusGame : public slot_machine::FindingGame {
 public:
  engine::Ref<engine::SceneObject> collectItem;
  DESCRIBE(AquaBonusGame, (FindingGame), collectItem)

 protected:
  void Prepare(const Data& data) override {
    collectItem->SetActive(false);
    FindingGame::Prepare(data);
  }
  void OnLastFind(engine::SceneObject& thing) override {
    const auto place = thing.transform.WorldPosition();
    collectItem->transform.SetWorldPosition(engine::Vector2{place.x, place.y});
    collectItem->SetActive(true);
  }
};

}  // namespace themes::aqua

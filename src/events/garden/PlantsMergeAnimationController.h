#pragma once

#include "PlantsField.h"
#include "PlantsPresenter.h"
#include "engine/picture/Particles.h"

namespace events::garden {

// Three plants huddle, shake, and are one.
class PlantsMergeAnimationController : public engine::Component {
 public:
  engine::Task<> Play(MergePlantsConfig merge, int level);

  engine::Ref<PlantsEventWindowFieldView> fieldView;
  engine::Ref<PlantsEventWindowInventoryView> inventoryView;
  engine::Ref<engine::SceneObject> screenLock;
  engine::Ref<engine::SceneObject> huddle;  // where they stand together; shaken by its animator
  engine::Ref<engine::Particles> soil;
  engine::Ref<engine::AudioClip> upgradePlantSound;
  float animationDuration = 0.5f;  // of a flight, in seconds
  float shakeDuration = 0.5f;
  DESCRIBE(PlantsMergeAnimationController, (Component), fieldView, inventoryView, screenLock, huddle, soil,
           upgradePlantSound, animationDuration, shakeDuration)

 private:
  engine::SceneObject& PlaceOf(int cell, int level) const;
};

}  // namespace events::garden

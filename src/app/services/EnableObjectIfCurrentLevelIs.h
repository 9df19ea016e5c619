#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace app {

// Shows one thing to players who have reached a level, and another to the rest.
class EnableObjectIfCurrentLevelIs : public engine::Component {
 public:
  void EnableObjects(bool active);
  void EnableObjectsFrom(int64_t unlockLevel);

  std::vector<engine::Ref<engine::SceneObject>> lockedObjects, unlockedObjects;
  DESCRIBE(EnableObjectIfCurrentLevelIs, (Component), lockedObjects, unlockedObjects)
};

}  // namespace app

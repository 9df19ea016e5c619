#pragma once

#include <vector>

#include "engine/picture/Camera.h"

namespace lobby {

// The row of what can be done besides playing. Its features come and go by themselves; the others close up,
// and on a narrow screen they become smaller before they reach the corners.
class FeatureStrip : public engine::Component {
 public:
  engine::Ref<engine::Camera> viewingCamera;
  float cellWidth = 2;           // where there is room
  float leastCellWidth = 1.65f;  // of features in their full size
  float margin = 1.95f;          // for the corner at each side
  void OnUpdate() override;
  DESCRIBE(FeatureStrip, (Component), viewingCamera, cellWidth, leastCellWidth, margin)

 private:
  void LayOut(float room);

  std::vector<engine::Ref<engine::SceneObject>> _features;
  std::vector<bool> _areShown;
  float _room = 0;
};

}  // namespace lobby

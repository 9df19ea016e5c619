#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/picture/Camera.h"

namespace lobby {

// The row of what there is for the player today. Its features come and go by themselves; the others close up,
// and on a narrow screen they become smaller before they reach the corners. A feature that the player has
// never seen there slides in while they look, with a red mark until it is tapped.
class FeatureStrip : public engine::Component {
 public:
  engine::Ref<engine::Camera> viewingCamera;
  engine::Ref<engine::SceneObject> newMark;  // to be copied
  float cellWidth = 2;                       // where there is room
  float leastCellWidth = 1.65f;              // of features in their full size
  float margin = 1.95f;                      // for the corner at each side
  void OnLateUpdate() override;
  DESCRIBE(FeatureStrip, (Component), viewingCamera, newMark, cellWidth, leastCellWidth, margin)

 private:
  void LayOut(float room);
  void IntroduceNew();
  void Introduce(engine::SceneObject& feature);

  std::vector<engine::Ref<engine::SceneObject>> _features;
  std::vector<bool> _areShown;
  float _room = 0;
  bool _isSeen = false;
  engine::Connections _taps;
};

}  // namespace lobby

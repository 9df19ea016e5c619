#pragma once

#include <vector>

#include "engine/picture/Camera.h"

namespace lobby {

// The mark of a feature where something is ready. It is on its own object, which the feature shows and hides.
class FeatureCall : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> mark;
  DESCRIBE(FeatureCall, (Component), mark)
};

// The row of what can be done besides playing. Its features come and go by themselves; the others close up,
// and on a narrow screen they become smaller before they reach the corners. Where many call, only the first
// ones are heard.
class FeatureStrip : public engine::Component {
 public:
  engine::Ref<engine::Camera> viewingCamera;
  float cellWidth = 2;           // where there is room
  float leastCellWidth = 1.65f;  // of features in their full size
  float margin = 1.95f;          // for the corner at each side
  int mostCalls = 2;             // at a time
  void OnUpdate() override;
  DESCRIBE(FeatureStrip, (Component), viewingCamera, cellWidth, leastCellWidth, margin, mostCalls)

 private:
  void LayOut(float room);

  std::vector<engine::Ref<engine::SceneObject>> _features;
  std::vector<bool> _areShown;
  std::vector<engine::Ref<FeatureCall>> _calls;
  float _room = 0;
};

}  // namespace lobby

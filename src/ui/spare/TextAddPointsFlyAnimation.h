#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"

namespace ui {

// A total of points. Those that are added fly to it, and it grows as they land.
class TextAddPointsFlyAnimation : public engine::Component {
 public:
  void SetValue(int points);
  void AddPoints(int points, const engine::Vector3& fromPos);

  engine::Ref<engine::TextMesh> lblValue;
  engine::Ref<engine::SceneObject> addValueFX;  // begins anew with each landing; none is possible
  float timeToFly = 1;
  DESCRIBE(TextAddPointsFlyAnimation, (Component), lblValue, addValueFX, timeToFly, SetValue)

 private:
  void Land(int points);

  int _currentPoints = 0;
};

}  // namespace ui

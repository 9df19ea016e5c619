#pragma once

#include <vector>

#include "engine/SceneObject.h"
#include "engine/motion/Path.h"

namespace ui {

// A smooth way through points of a scene, as for the islands of a map.
class SplineDataComponent : public engine::Component {
 public:
  // 0 is the first point, 1 the last.
  engine::Vector3 GetPosition(float progress) const { return engine::PointOnPath(path, progress); }

  std::vector<engine::Vector3> path;  // in the world; it may change
  DESCRIBE(SplineDataComponent, (Component), path)
};

// The same way where its object has moved since.
class SplineDataComponentWrapper : public engine::Component {
 public:
  int Length() const { return int(spline->path.size()); }
  engine::Vector3 GetPosition(float progress) const { return spline->GetPosition(progress) + Offset(); }
  void SetPointOnPathGlobal(const engine::Vector3& point, int index);

  engine::Ref<SplineDataComponent> spline;
  void OnCreate() override { _originalPosition = spline->Owner().transform.WorldPosition(); }
  DESCRIBE(SplineDataComponentWrapper, (Component), spline)

 private:
  engine::Vector3 Offset() const { return spline->Owner().transform.WorldPosition() - _originalPosition; }

  engine::Vector3 _originalPosition;
};

}  // namespace ui

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace engine {

// Shows the layers of its mask as seen from its place, looking along z. Those of greater depth are drawn
// later and touched first. The screen's points count in pixels from its lower left corner.
class Camera : public Component {
 public:
  // All that are on, in the order in which they draw.
  static std::vector<Ref<Camera>> All(World& world);
  // The last one drawn that shows a layer; none is possible.
  static Ref<Camera> Showing(World& world, int layer);

  bool Shows(int layer) const { return layers >> layer & 1; }

  Vector2 ToScreen(const Vector3& point) const;
  Vector3 ToWorld(Vector2 pixel, float z) const;
  Rect View() const;        // in the world
  Rect NativeView() const;  // the same on a screen of 16 by 9, for which all is drawn
  float PixelSize() const;

  float height = 10;  // what the camera sees from top to bottom, in world units
  float depth = 0;
  float near = -1000, far = 1000;  // from its own place along z
  uint64_t layers = ~uint64_t(0);  // a bit for each; content names them: ["Windows"]
  Rect viewport{{0, 0}, {1, 1}};   // the part of the screen that shows the camera's view
  bool takesTouches = true;        // else they reach what lies below
  // What the view would keep on a screen of another shape. The whole game has one scale, so both look alike.
  enum class Fit { Width = 1, Height = 2 };
  Fit fit = Fit::Height;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(Camera, (Component), height, depth, near, far, _layers, layers, viewport, takesTouches, fit)

 private:
  std::vector<std::string> _layers;  // what content calls "layers", until the first hook reads them
};
DESCRIBE_ENUM(Camera::Fit, Width, Height)

}  // namespace engine

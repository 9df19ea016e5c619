#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "Canvas.h"

namespace engine {

class Camera;
class ClipArea;
class Drawable;
class SceneObject;
class World;

// All that can be seen in a world now, in the order in which it is drawn. The order is kept from frame to
// frame and sorted again only when something moved past something else.
class Stage {
 public:
  static Stage& Of(World& world);

  void Join(Drawable& drawable);
  void Leave(Drawable& drawable);
  void Join(ClipArea& area);
  void Leave(ClipArea& area);
  void Join(Camera& camera) { _cameras.push_back(&camera); }
  void Leave(Camera& camera) { std::erase(_cameras, &camera); }

  // In the order in which they draw.
  const std::vector<Camera*>& Cameras();
  // Whether a clip area hides a point of the world where it belongs to this object.
  bool IsClipped(const SceneObject& object, Vector2 point) const;
  // What they see, onto a canvas of this size.
  void Draw(Canvas& canvas, std::span<Camera* const> cameras, Vector2 pixels);

 private:
  struct Item {
    Drawable* drawable;  // none once it has left
    float z;
    int sortingOrder;
    uint32_t place;
    int clip;          // the innermost area around it; -1 without any
    bool isDestroyed;  // and leaves at the end of the frame
    bool IsBehind(const Item& other) const;
  };
  struct Clip {
    ClipArea* area;
    int outer;
    Rect window;  // what is left of it within the outer ones, in the world
  };

  void ForgetLeft();
  void NumberItems();
  void FindPlaces(World& world);
  int FindClip(uint32_t place) const;
  void Sort();
  void Draw(Canvas& canvas, const Camera& camera, Vector2 pixels);

  std::vector<Item> _items;
  std::vector<Clip> _clips;
  std::vector<Camera*> _cameras;
  uint64_t _treeVersion = 0;  // that of the places
  bool _changed = false;      // somebody came or left
};

}  // namespace engine

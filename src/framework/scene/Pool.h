#pragma once

#include <string>
#include <vector>

#include "engine/SceneObject.h"

namespace framework {

// Hands out copies of one object, such as the icons of a reel, and takes them back for the next use. The free
// ones wait, switched off, under "[PooledObjects]" in the scene of their model.
class Pool {
 public:
  // The scene is for models that lie in none themselves; without one the active scene is taken.
  explicit Pool(engine::Ref<engine::SceneObject> prototype, std::string poolObjectName = "",
                engine::Ref<engine::SceneObject> poolScene = nullptr);

  engine::SceneObject& Prototype() const { return *_prototype; }
  void Init(int initialCapacity);  // makes so many free ones

  // Gives the object that was freed last, switched on; a new object is as active as its model.
  engine::SceneObject& Allocate();
  // Switches the object off and changes nothing else about it. An error when the scene with the pool's
  // objects is gone; the next Allocate begins anew.
  void Free(const engine::Ref<engine::SceneObject>& obj);

 private:
  engine::SceneObject& Holder();
  engine::SceneObject& SharedHolder();

  engine::Ref<engine::SceneObject> _prototype;
  engine::Ref<engine::SceneObject> _poolScene;
  std::string _poolObjectName;
  engine::Ref<engine::SceneObject> _parent;  // of the free ones
  std::vector<engine::Ref<engine::SceneObject>> _freeObjects;
};

}  // namespace framework

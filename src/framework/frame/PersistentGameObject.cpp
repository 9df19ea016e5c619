/*
 * Makes the object at its first use in each world and tells the scenes to keep it.
 */
#include "PersistentGameObject.h"

#include "engine/World.h"

namespace framework {

engine::SceneObject& PersistentGameObject::Instance() {
  static const engine::PerWorld<engine::Ref<engine::SceneObject>> instance;
  // Also makes a new one if the old object has been destroyed.
  if (!*instance) {
    engine::World& world = engine::World::Current();
    *instance = &world.Root().AddChild("[PersistentGameObject]");
    world.scenes.Keep(**instance);
  }
  return **instance;
}

}  // namespace framework

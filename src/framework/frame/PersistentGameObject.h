#pragma once

#include "engine/SceneObject.h"

// One object for components that belong to no scene.
namespace framework::PersistentGameObject {

engine::SceneObject& Instance();

template <class T>
T& GetOrAddComponent() {
  if (const auto component = Instance().Get<T>()) return *component;
  return Instance().Add<T>();
}

}  // namespace framework::PersistentGameObject

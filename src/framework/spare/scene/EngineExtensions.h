#pragma once

#include "engine/World.h"

// Short ways to deal with components.
namespace framework {

namespace EngineExtensions {

// Moves it out of its scene, so that it outlives all of them.
template <class T>
T& DontDestroyOnLoad(T& obj) {
  engine::SceneObject* object;
  if constexpr (std::derived_from<T, engine::Component>)
    object = &obj.Owner();
  else
    object = &obj;
  object->GetWorld().scenes.Keep(*object);
  return obj;
}
template <std::derived_from<engine::Component> T>
T& Enable(T& beh, bool enable) {
  beh.SetEnabled(enable);
  return beh;
}

}  // namespace EngineExtensions

namespace ComponentExtension {

template <class T>
T& GetOrAddComponent(engine::Component& comp) {
  if (const auto found = comp.Owner().Get<T>()) return *found;
  return comp.Owner().Add<T>();
}

}  // namespace ComponentExtension

}  // namespace framework

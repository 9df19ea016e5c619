#pragma once

#include <map>
#include <typeindex>

#include "engine/SceneObject.h"
#include "framework/values/Errors.h"

namespace framework {

// Remembers an object's components by their type, for those who ask many times a second. What the object
// lacked at the first question isn't looked for again.
class ComponentsCache {
 public:
  explicit ComponentsCache(engine::Ref<engine::SceneObject> gameObject) : _gameObject(std::move(gameObject)) {
    if (!_gameObject) throw ArgumentNullError("gameObject");
  }

  template <class T>
  engine::Ref<T> GetComponent() {
    const auto [entry, isNew] = _cache.try_emplace(typeid(T));
    if (isNew) entry->second = dynamic_cast<engine::Object*>(_gameObject->Get<T>().Get());
    return dynamic_cast<T*>(entry->second.Get());
  }

 private:
  engine::Ref<engine::SceneObject> _gameObject;
  std::map<std::type_index, engine::Ref<engine::Object>> _cache;
};

using IComponentsCache = ComponentsCache;

}  // namespace framework

#pragma once

#include <memory>

#include "ComponentsCache.h"

namespace framework {

// Something on an object whose components are asked for many times a second, such as a reel icon.
class IComponentsCacheHolder {
 public:
  virtual ~IComponentsCacheHolder() = default;
  virtual engine::SceneObject& GameObject() const = 0;

  std::unique_ptr<ComponentsCache> componentsCache;
};

namespace ComponentsCacheHolderExtension {

template <class T>
engine::Ref<T> GetComponentViaCache(IComponentsCacheHolder& holder) {
  if (!holder.componentsCache)
    holder.componentsCache = std::make_unique<ComponentsCache>(&holder.GameObject());
  return holder.componentsCache->GetComponent<T>();
}

}  // namespace ComponentsCacheHolderExtension

}  // namespace framework

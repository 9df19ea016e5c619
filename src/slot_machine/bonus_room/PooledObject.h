#pragma once

#include <memory>

#include "framework/scene/Pool.h"

namespace slot_machine {

// One object of a pool, which gets it back whatever ends its use.
class PooledObject {
 public:
  explicit PooledObject(std::shared_ptr<framework::Pool> pool)
      : _pool(std::move(pool)), _object(&_pool->Allocate()) {}
  PooledObject(const PooledObject&) = delete;
  ~PooledObject() {
    if (_object && !_object->IsDestroyed()) _pool->Free(_object);
  }

  engine::SceneObject& operator*() const { return *_object; }
  engine::SceneObject* operator->() const { return &*_object; }

 private:
  std::shared_ptr<framework::Pool> _pool;
  engine::Ref<engine::SceneObject> _object;
};

}  // namespace slot_machine

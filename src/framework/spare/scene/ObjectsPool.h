/*
 * Lends out components and takes them back, so that a new one is made only when no free one is
 * left. References move between a free list and an active list: GetObject hands one out,
 * ReturnObject takes one back, Flush takes back all, and Clear destroys both lists. The subclasses
 * differ in where a copy is made and whether it goes back to its parent. GetObject and
 * ReturnObject don't show or hide anything themselves; the events let listeners do so.
 */
#pragma once

#include <fmt/core.h>

#include <algorithm>
#include <vector>

#include "engine/World.h"
#include "framework/log/DebugUtils.h"
#include "framework/scene/GameObjectUtils.h"

namespace framework {

// Keeps components for reuse. It knows those that it has handed out as well as the free ones; how one is made
// and destroyed is up to its subclasses.
template <class TObject>
class ObjectsPool : public engine::Object {
 public:
  engine::Ref<TObject> GetObject() {
    engine::Ref<TObject> object;
    // The object returned last goes out first. References that have become empty while they waited
    // are dropped on the way.
    while (!object && !_pool.empty()) {
      object = std::move(_pool.back());
      _pool.pop_back();
    }
    if (!object) {
      object = &CreateObject();
      // Fires for new objects only, and before the object is active, so a listener can't return it
      // yet.
      OnCreateObject.Fire(*object);
    }
    _activeObjects.push_back(object);
    return object;
  }
  virtual void ReturnObject(TObject& object) {
    const auto found = std::ranges::find(_activeObjects, engine::Ref<TObject>(&object));
    // Fails for an object that this pool didn't hand out and for one that is returned twice.
    DebugUtils::Assert(
        found != _activeObjects.end(),
        fmt::format("[ObjectsPool] object is not in the active list: {}", object.Owner().name));
    _activeObjects.erase(found);
    _pool.push_back(&object);
    // The object is free by now, so a listener that calls GetObject may receive this very one.
    OnReturnObject.Fire(object);
  }
  // Takes all of them back.
  void Flush() {
    // The list is emptied first, so that listeners can take objects without disturbing the loop.
    // ReturnObject isn't called and OnReturnObject doesn't fire; a subclass that adds work there
    // must also listen to OnFlushObject.
    for (const auto& object : std::exchange(_activeObjects, {})) {
      if (!object) continue;
      _pool.push_back(object);
      OnFlushObject.Fire(*object);
    }
  }
  void Clear() {
    // Objects still in use are destroyed as well, so their holders must let go of them.
    for (auto* objects : {&_pool, &_activeObjects})
      for (const auto& object : std::exchange(*objects, {})) {
        if (!object) continue;
        // Fires before the destruction, while listeners can still use the object.
        OnDestroyObject.Fire(*object);
        DestroyObject(*object);
      }
  }
  int ActiveObjectsCount() const { return int(_activeObjects.size()); }

  engine::Event<TObject&> OnCreateObject;
  engine::Event<TObject&> OnDestroyObject;
  engine::Event<TObject&> OnFlushObject;
  engine::Event<TObject&> OnReturnObject;

 protected:
  virtual TObject& CreateObject() = 0;
  virtual void DestroyObject(TObject& object) = 0;

 private:
  std::vector<engine::Ref<TObject>> _pool;
  std::vector<engine::Ref<TObject>> _activeObjects;
};

// Copies the object of a component.
template <class TObject>
class PrefabPool : public ObjectsPool<TObject> {
 public:
  explicit PrefabPool(engine::Ref<TObject> prefab) : _prefab(std::move(prefab)) {}

 protected:
  TObject& CreateObject() override {
    // Clones the whole object into the active scene of the template's world, then finds the
    // component on the copy.
    return *_prefab->Owner().Clone(_prefab->GetWorld().scenes.Active()).template Get<TObject>();
  }
  // The whole object goes, not just its component.
  void DestroyObject(TObject& object) override { object.Owner().Destroy(); }

  engine::Ref<TObject> _prefab;
};

// Puts the copies under one object, on its layer.
template <class TObject>
class ParentPrefabPool : public PrefabPool<TObject> {
 public:
  ParentPrefabPool(engine::Ref<engine::SceneObject> parent, engine::Ref<TObject> prefab, bool resetTransform,
                   bool setLayerRecursive)
      : PrefabPool<TObject>(std::move(prefab)),
        _parent(std::move(parent)),
        _resetTransform(resetTransform),
        _setLayerRecursive(setLayerRecursive) {}

 protected:
  TObject& CreateObject() override {
    // The base class depends on TObject, so its member is found only through this.
    return GameObjectUtils::AddChild(*_parent, *this->_prefab, _resetTransform, _setLayerRecursive);
  }

 private:
  engine::Ref<engine::SceneObject> _parent;
  bool _resetTransform, _setLayerRecursive;
};

// The same, but they keep their layer, and may go back there when they are returned.
template <class TObject>
class SimpleParentPrefabPool : public PrefabPool<TObject> {
 public:
  SimpleParentPrefabPool(engine::Ref<engine::SceneObject> parent, engine::Ref<TObject> prefab,
                         bool resetTransform, bool returnToTheParent)
      : PrefabPool<TObject>(std::move(prefab)),
        _parent(std::move(parent)),
        _resetTransform(resetTransform),
        _returnToTheParent(returnToTheParent) {
    // Flush bypasses ReturnObject, so the way home needs this second path.
    if (_returnToTheParent)
      _flushed = this->OnFlushObject.Connect([this](TObject& object) { TakeHome(object); });
  }
  void ReturnObject(TObject& object) override {
    // Goes first, so that listeners to OnReturnObject find the object already under its parent.
    if (_returnToTheParent) TakeHome(object);
    PrefabPool<TObject>::ReturnObject(object);
  }

 protected:
  TObject& CreateObject() override {
    return GameObjectUtils::AddChildSimple(*_parent, *this->_prefab, _resetTransform, false);
  }

 private:
  void TakeHome(TObject& object) { object.Owner().SetParent(*_parent, engine::SceneObject::Keep::Local); }

  engine::Ref<engine::SceneObject> _parent;
  bool _resetTransform, _returnToTheParent;
  engine::Connection _flushed;
};

}  // namespace framework

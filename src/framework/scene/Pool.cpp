/*
 * Keeps freed copies of a prototype in a list and hands out the last one before it clones another.
 * The free copies hang under a holder object in a scene. Allocate makes that holder again when it
 * was destroyed, while Free throws without it.
 */
#include "Pool.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

using engine::Ref;
using engine::SceneObject;

static bool IsThere(const Ref<SceneObject>& object) { return object && !object->IsDestroyed(); }

Pool::Pool(Ref<SceneObject> prototype, std::string poolObjectName, Ref<SceneObject> poolScene)
    : _prototype(std::move(prototype)),
      _poolScene(std::move(poolScene)),
      _poolObjectName(std::move(poolObjectName)) {
  if (!_prototype) throw ArgumentNullError("prototype");
  if (_poolObjectName.empty()) _poolObjectName = _prototype->name;
  Holder();
}

SceneObject& Pool::Holder() {
  if (!IsThere(_parent)) _parent = &SharedHolder().AddChild(_poolObjectName);
  return *_parent;
}

SceneObject& Pool::SharedHolder() {
  constexpr std::string_view poolName = "[PooledObjects]";
  engine::World& world = _prototype->GetWorld();
  SceneObject* scene = _prototype->Scene();
  // A prototype outside every scene joins a holder that already exists anywhere in the world,
  // before the given or the active scene is considered.
  if (!scene)
    if (SceneObject* anywhere = world.Root().FindNamed(poolName)) return *anywhere;
  if (!scene) scene = IsThere(_poolScene) ? _poolScene.Get() : &world.scenes.Active();
  SceneObject* shared = scene->FindChild(poolName);
  return shared ? *shared : scene->AddChild(std::string(poolName));
}

void Pool::Init(int initialCapacity) {
  for (int i = 0; i < initialCapacity; ++i) Free(&_prototype->Clone(Holder()));
}

SceneObject& Pool::Allocate() {
  SceneObject& holder = Holder();
  while (!_freeObjects.empty()) {
    const Ref<SceneObject> last = std::move(_freeObjects.back());
    _freeObjects.pop_back();
    // Copies may be destroyed while they wait, so dead entries are dropped until a living one
    // turns up or the list is empty.
    if (!IsThere(last)) continue;
    last->SetActive(true);
    return *last;
  }
  return _prototype->Clone(holder);
}

void Pool::Free(const Ref<SceneObject>& obj) {
  if (!IsThere(_parent)) throw InvalidOperationError("Pool already destroyed.");
  if (!IsThere(obj)) return;
  // A second entry for the same object would let Allocate give it to two users at once.
  if (std::ranges::count(_freeObjects, obj) > 0) return Log::Warning("Object already freed.");
  _freeObjects.push_back(obj);
  obj->SetActive(false);
  obj->SetParent(*_parent);
}

}  // namespace framework

/*
 * Holds the flying icons on a layer of their own, with a camera that copies the height and place
 * of the counter's camera.
 */
#include "ResourcesAnimationPool.h"

#include "engine/World.h"
#include "engine/motion/Tween.h"

namespace ui {

using engine::Camera;

REGISTER(ResourcesAnimationPool)

void ResourcesAnimationPool::OnCreate() {
  // One bit per layer: layer 5 gives 32. The cast widens the shift beyond 31.
  const uint64_t own = uint64_t(1) << Owner().layer;
  for (const auto& camera : Camera::All(GetWorld())) camera->layers &= ~own;
  Owner().Get<Camera>()->layers = own;
  Owner().Get<Camera>()->takesTouches = false;
}

void ResourcesAnimationPool::ShowAs(engine::Ref<Camera> camera) {
  _example = std::move(camera);
  // Applied at once, so that the pool is in place before an icon is cloned into it.
  OnLateUpdate();
}

void ResourcesAnimationPool::OnLateUpdate() {
  if (!_example) return;
  Owner().Get<Camera>()->height = _example->height;
  Owner().transform.SetWorldPosition(_example->Owner().transform.WorldPosition());
}

void ResourcesAnimationPool::OnDisable() {
  for (const engine::SceneObject* flying : Owner().Children()) engine::Tween::KillAll(*flying);
}

}  // namespace ui

/*
 * Finds a template by name among the loaded assets, clones it under the world's root and hands the
 * clone to the scenes to be kept.
 */
#include "Overlay.h"

#include "engine/World.h"
#include "framework/log/Log.h"

namespace ui {

engine::Ref<engine::SceneObject> MakeOverlay(const std::string& name) {
  engine::World& world = engine::World::Current();
  const auto model = world.assets.Find<engine::SceneObject>(name);
  if (!model) {
    framework::Log::Error("{0} template is not loaded", name);
    return nullptr;
  }
  engine::SceneObject& overlay = model->Clone(world.Root());
  world.scenes.Keep(overlay);
  return &overlay;
}

}  // namespace ui

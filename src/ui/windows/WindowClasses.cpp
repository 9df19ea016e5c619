#include "WindowClasses.h"

#include <algorithm>

#include "WindowProxy.h"
#include "engine/World.h"

namespace ui {

using namespace engine;

static std::vector<WindowClass>& Registered() {
  static std::vector<WindowClass> classes;
  return classes;
}
void RegisterWindowClass(WindowClass windowClass) { Registered().push_back(std::move(windowClass)); }
const std::vector<WindowClass>& WindowClasses() { return Registered(); }

const WindowClass* FindWindowClass(WindowType type) {
  const auto found = std::ranges::find(Registered(), type, &WindowClass::type);
  return found == Registered().end() ? nullptr : &*found;
}

void AddWindows(SceneObject& scene) {
  const auto model = scene.GetWorld().assets.Find<SceneObject>("windows");
  SceneObject& windows = model ? model->Clone(scene) : scene.AddChild("Windows");
  std::vector<WindowType> present;
  for (const auto& window : scene.FindAll<BaseWindow>(SceneObject::Among::All))
    present.push_back(window->GetWindowType());
  for (const WindowClass& each : WindowClasses())
    if (!std::ranges::count(present, each.type))
      windows.AddChild(each.name + "Proxy").Add<WindowProxy>([&](WindowProxy& proxy) {
        proxy.type = each.type;
      });
}

struct NewScenes {
  Connection loaded;
};
static const PerWorld<NewScenes> newScenes;

void AddWindowsToScenes(World& world) {
  newScenes.In(world).loaded = world.scenes.SceneLoaded.Connect([](SceneObject& scene, bool additive) {
    if (!additive) AddWindows(scene);
  });
}

}  // namespace ui

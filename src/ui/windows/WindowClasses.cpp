/*
 * Collects the window classes that register themselves, chooses one for each type, and gives a
 * scene a proxy for each type that it has no window for. A class with a path gets a proxy that
 * loads from a bundle, another one a WindowProxy.
 */
#include "WindowClasses.h"

#include <algorithm>

#include "WindowInBundleProxy.h"
#include "WindowProxy.h"
#include "app/services/Projects.h"
#include "engine/World.h"

namespace ui {

using namespace engine;

// Made at its first use, so that static initialisers in other .cpp files can register in whatever
// order they run.
static std::vector<WindowClass>& Registered() {
  static std::vector<WindowClass> classes;
  return classes;
}
void RegisterWindowClass(WindowClass windowClass) { Registered().push_back(std::move(windowClass)); }
const std::vector<WindowClass>& WindowClasses() { return Registered(); }

const WindowClass* FindWindowClass(WindowType type) {
  const auto isOwn = [=](const WindowClass& each) {
    return each.type == type && app::IsInProject(each.where);
  };
  auto found = std::ranges::find_if(Registered(), isOwn);
  // No class of this project has the type, so the first registered one serves; null is left for a
  // type that nobody registered.
  if (found == Registered().end()) found = std::ranges::find(Registered(), type, &WindowClass::type);
  return found == Registered().end() ? nullptr : &*found;
}

void AddWindows(SceneObject& scene) {
  const auto model = scene.GetWorld().assets.Find<SceneObject>("windows");
  SceneObject& windows = model ? model->Clone(scene) : scene.AddChild("Windows");
  std::vector<WindowType> present;
  for (const auto& window : scene.FindAll<BaseWindow>(SceneObject::Among::All))
    present.push_back(window->GetWindowType());
  const auto setType = [](const WindowClass& each) {
    return [&each](auto& proxy) { proxy.type = each.type; };
  };
  for (const WindowClass& each : WindowClasses()) {
    // Compared by address: where two classes share a type, only the one that FindWindowClass
    // chooses gets a proxy.
    if (std::ranges::count(present, each.type) || &each != FindWindowClass(each.type)) continue;
    SceneObject& place = windows.AddChild(each.name + "Proxy");
    if (each.path)
      place.Add<WindowInBundleProxy>(setType(each));
    else
      place.Add<WindowProxy>(setType(each));
  }
}

namespace {

struct NewScenes {
  Connection active;
};

}  // namespace

static const PerWorld<NewScenes> newScenes;

void AddWindowsToScenes(World& world) {
  // A scene that was loaded beside another one gets them when it takes that one's place.
  newScenes.In(world).active =
      world.scenes.ActiveChanged.Connect([](const std::string& /*previous*/, SceneObject& scene) {
        // A scene that becomes active again has its windows already, and isn't given a second set.
        if (!scene.FindChild("Windows")) AddWindows(scene);
      });
}

}  // namespace ui

#include "Showcase.h"

#include <algorithm>
#include <stdexcept>

#include "LocalBackend.h"
#include "app/features/FeatureManagersContainer.h"
#include "engine/World.h"
#include "engine/content/Wireframe.h"
#include "engine/picture/Camera.h"
#include "framework/device/Platform.h"
#include "framework/frame/CoroutineHelper.h"
#include "ui/windows/WindowManager.h"

namespace game {

using namespace engine;

// Once the game has reached its first place to play.
static Task<> ShowLater(std::function<void()> show) {
  co_await Until([] { return ui::WindowManager::Current().CanOpenWindows(); });
  show();
}

Task<> StartEventOf(ui::WindowClass window, PlayScript::Word tellServer) {
  if (window.eventSwitch.empty()) co_return;
  co_await tellServer({"set", "events." + window.eventSwitch, "86400"});
  app::FeatureManagersContainer& events = *app::ServiceProvider::featureManagersContainer;
  events.RequestNewState();
  co_await Seconds(1);
}

static Task<> ShowWindow(ui::WindowClass window, std::string server) {
  co_await Until([] { return ui::WindowManager::Current().CanOpenWindows(); });
  co_await StartEventOf(window, BackendWord(server));
  window.show();
}

// Its root has a component of the class.
static Ref<SceneObject> FindTemplateOf(const TypeInfo& type, Assets& assets) {
  constexpr std::string_view folder = "templates/", ending = ".json";
  const std::string name = "\"" + std::string(ShortName(type.name)) + "\"";
  for (const auto& path : assets.Mounted("")->Paths()) {
    if (!path.starts_with(folder) || !path.ends_with(ending)) continue;
    if (assets.Read(path)->find(name) == std::string::npos) continue;
    const auto found =
        assets.Find<SceneObject>(path.substr(folder.size(), path.size() - folder.size() - ending.size()));
    if (found && std::ranges::any_of(found->Components(),
                                     [&](const Component* component) { return &component->Type() == &type; }))
      return found;
  }
  return {};
}

static void Fill(SceneObject& scene, const TypeInfo& type) {
  scene.AddChild("Camera").Add<Camera>();
  if (const auto model = FindTemplateOf(type, scene.GetWorld().assets)) {
    model->Clone(scene).SetActive(true);
    return;
  }
  SceneObject& object = scene.AddChild(std::string(ShortName(type.name)));
  object.SetActive(false);
  MakeWireframe(type, object);
  object.SetActive(true);
}

void ShowClass(World& world, const std::string& name, const std::string& server) {
  const auto types = FindTypesNamed(name);
  if (types.empty() || !types.front()->make) throw std::invalid_argument("There is no component " + name);
  if (types.front()->name.starts_with("debug::") && !framework::Platform::IsDebug())
    throw std::invalid_argument(name + " is for testers: add --tester");
  const auto& windows = ui::WindowClasses();
  if (const auto window = std::ranges::find(windows, name, &ui::WindowClass::name); window != windows.end()) {
    framework::CoroutineHelper::Start(ShowWindow(*window, server));
    return;
  }
  const std::string scene = "Showcase " + name;
  world.scenes.sources.push_back([&type = *types.front(), scene](std::string_view asked) -> Scenes::Fill {
    if (asked != scene) return {};
    return [&type](SceneObject& empty) { Fill(empty, type); };
  });
  framework::CoroutineHelper::Start(ShowLater([scene] { World::Current().scenes.Load(scene); }));
}

}  // namespace game

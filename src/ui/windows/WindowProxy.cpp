/*
 * Stands in for a window until somebody needs it. The proxy is registered with the WindowManager
 * for as long as it exists; GetWindow then picks a template by the player's flags and the current
 * game, makes the window under the proxy's own object and keeps it for later calls.
 */
#include "WindowProxy.h"

#include <algorithm>

#include "WindowClasses.h"
#include "WindowManager.h"
#include "app/player/ABTesting.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/content/Wireframe.h"
#include "framework/values/Errors.h"

namespace ui {

using namespace engine;

REGISTER(WindowProxy)

const std::string& WindowPrefabs::Choose() const {
  using enum app::ProjectType;
  const app::ProjectType project = app::CurrentProject();
  const std::string& own = project == CobbletonSlots   ? cobbletonSlotsWindowPrefab
                           : project == DuskwaterSlots ? duskwaterSlotsWindowPrefab
                                                       : windowPrefab;
  // The result is empty too if windowPrefab is; MakeWindow then goes by the class name.
  return own.empty() ? windowPrefab : own;
}

void WindowProxy::OnCreate() { WindowManager::Current().RegisterWindow(*this); }
void WindowProxy::OnDestroy() { WindowManager::Current().UnregisterWindow(*this); }

std::string WindowProxy::ChoosePrefab() const {
  const auto variant = std::ranges::find_if(
      windowVariants, [](const WindowVariant& each) { return app::ABTesting::IsFlagSet(each.variant); });
  // Only the first variant whose flag is set counts. If it names no template, the proxy's own
  // prefabs are used, not the next variant.
  if (variant != windowVariants.end() && !variant->Choose().empty()) return variant->Choose();
  return prefabs.Choose();
}

Ref<BaseWindow> WindowProxy::GetWindow() {
  // A destroyed proxy makes no new window, so callers may get an empty Ref.
  if (!_windowInstance && !IsDestroyed()) _windowInstance = &MakeWindow(ChoosePrefab());
  return _windowInstance;
}

BaseWindow& WindowProxy::MakeWindow(const std::string& prefab) const {
  const WindowClass* const known = FindWindowClass(type);
  const auto model =
      GetWorld().assets.Find<SceneObject>(prefab.empty() && known ? "windows/" + known->name : prefab);
  if (model) {
    if (!model->Get<BaseWindow>())
      throw framework::InvalidOperationError("Window prefab is null. Proxy name: " + Owner().name);
    return *model->Clone(Owner()).Get<BaseWindow>();
  }
  // Only a template that nobody named may be missing: a wrong name in prefabs throws instead of
  // showing a wireframe.
  if (!prefab.empty() || !known)
    throw framework::InvalidOperationError("Window prefab is null. Proxy name: " + Owner().name);
  SceneObject& place = Owner().AddChild(known->name);
  place.SetActive(false);
  return dynamic_cast<BaseWindow&>(MakeWireframe(*FindTypesNamed(known->name).at(0), place));
}

}  // namespace ui

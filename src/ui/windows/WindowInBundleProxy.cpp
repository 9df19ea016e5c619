/*
 * Holds a window's place while its bundle loads. OpenWindow shows a ring, starts the time limit
 * and asks for the asset. OnAssetLoaded then clones the window below the proxy and hands it the
 * proxy's place in the manager, or GiveUp closes the proxy and tells the player. The clone is
 * kept, and GetWindow gives it out for later openings.
 */
#include "WindowInBundleProxy.h"

#include "MessageBox.h"
#include "WindowClasses.h"
#include "WindowManager.h"
#include "app/services/GlobalComponents.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"

namespace ui {

using namespace engine;
using framework::AssetBundleSceneManager;

REGISTER(WindowInBundleProxy)

std::string (*WindowInBundleProxy::FindPath() const)() {
  const WindowClass* const known = FindWindowClass(type);
  return known ? known->path : nullptr;
}

std::string WindowInBundleProxy::GetAssetRef() const {
  if (const auto path = FindPath()) return path();
  switch (const app::ProjectType project = app::CurrentProject()) {
    case app::ProjectType::VelmoraSlots:
      return velmoraSlotsWindow;
    case app::ProjectType::DuskwaterSlots:
      // This game's own path wins. If it is empty, the switch decides: on, the next case answers;
      // off, the path stays empty and OnCreate registers no window.
      if (!duskwaterSlotsWindow.empty() || !app::GlobalComponents::ReflectDuskwaterSlotsAsCobbleton())
        return duskwaterSlotsWindow;
      [[fallthrough]];
    case app::ProjectType::CobbletonSlots:
      return cobbletonSlotsWindow;
    default:
      throw framework::OutOfRangeError("ProjectType: " + std::string(NameOf(project)), "projectType");
  }
}

void WindowInBundleProxy::OnCreate() {
  if (type == WindowType::Undefined)
    framework::Log::Error("[WindowInBundleProxy] Type not set!");
  else if (!FindPath() && GetAssetRef().empty())
    framework::Log::Trace("[WindowInBundleProxy] Not set asset for this project. Window {0}", NameOf(type));
  else
    WindowManager::Current().RegisterWindow(*this);
}
void WindowInBundleProxy::OnDestroy() { WindowManager::Current().UnregisterWindow(*this); }

void WindowInBundleProxy::OpenWindow(WindowInfo info) {
  BaseWindow::OpenWindow(std::move(info));
  ShowLoading(true);
  // Must run before the load is asked for: GiveUp does nothing without it, and a load that failed
  // at once would leave the proxy open.
  _waiting = Run(WaitForAsset());
  PendLoadAsset();
}

Task<> WindowInBundleProxy::WaitForAsset() {
  constexpr double untilAPlayerWonders = 1, patience = 10;
  co_await Seconds(untilAPlayerWonders);
  // Waits without end, so such a window gets neither the way out nor the time limit; only a failed
  // load gives it up.
  if (HasToShow()) co_await Until([] { return false; });
  ShowWayOut(true);
  // 10 - 1 = 9 more seconds, 10 in all.
  co_await Seconds(patience - untilAPlayerWonders);
  GiveUp();
}

// Whoever has turned back isn't told.
void WindowInBundleProxy::GiveUp() {
  if (!_waiting.IsRunning()) return;
  CloseAtOnce();
  MessageBox::Tell("", framework::Locale::GetText("cannot_be_loaded"));
}

void WindowInBundleProxy::OnClosed() {
  _waiting.Stop();
  ShowLoading(false);
}

// The looks of an event may have changed since the last time.
Ref<BaseWindow> WindowInBundleProxy::GetWindow() {
  // _path is what the last load used. If the class now names another one, the old window goes and
  // the proxy itself is returned, to load again.
  if (_windowInstance && FindPath() && FindPath()() != _path) {
    _windowInstance->Owner().Destroy();
    _windowInstance = nullptr;
  }
  return _windowInstance ? _windowInstance : this;
}

void WindowInBundleProxy::PendLoadAsset() {
  if (!AssetBundleSceneManager::IsInitialized())
    throw framework::InvalidOperationError("ABM Not initialized.");
  _path = GetAssetRef();
  framework::AssetBundleRef<BaseWindow>(_path).LoadAsset(
      AssetBundleSceneManager::AssetBundleManager(), &Owner(),
      IfAlive(this, &WindowInBundleProxy::OnAssetLoaded), IfAlive(this, &WindowInBundleProxy::GiveUp));
}

void WindowInBundleProxy::ShowLoading(bool visible) {
  const auto ring = loadingPrefab ? loadingPrefab : GetWorld().assets.Find<SceneObject>("kit/loading");
  if (visible && !_loading && ring) _loading = &ring->Clone(Owner());
  if (_loading) _loading->SetActive(visible);
}

void WindowInBundleProxy::OnAssetLoaded(const BaseWindow& windowPrefab) {
  if (windowPrefab.GetWindowType() != type)
    throw framework::ArgumentError("Wrong window type! Expected " + std::string(NameOf(type)) + " got " +
                                       std::string(NameOf(windowPrefab.GetWindowType())),
                                   "windowPrefab");
  // A player who turned back and asked again may have two loads under way; the second finds the
  // window made.
  if (!_windowInstance) _windowInstance = windowPrefab.Owner().Clone(Owner()).Get<BaseWindow>();
  // In place 1 both would stand at -20, together at -40.
  Owner().transform.SetPosition(Vector3());  // the window is below it, and gets the place itself
  // Must come before CloseAtOnce: once the manager's entry holds the new window, closing the proxy
  // doesn't end the request. If the player has turned back, there is no entry and the window is
  // just kept for the next time.
  WindowManager::Current().Replace(*this, *_windowInstance);
  CloseAtOnce();
}

}  // namespace ui

/*
 * Queues requests for windows and opens them one by one, with an animation around each opening and
 * closing. ShowWindow sorts a request in by priority and plans a check; CheckWindowShow later
 * picks the first one that may open, and InternalShowWindow puts its window at the front of
 * _showingWindows and calls its Show. When the window has closed, OnWinClose leads to
 * WindowCloseHandler, which takes it off the list and plans the next check. Registering and
 * unblocking plan one too, since either can make a waiting request ready.
 */
#include "WinSystem.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/SceneObject.h"
#include "framework/frame/EventDispatcher.h"
#include "framework/log/Log.h"
#include "framework/scene/GameObjectUtils.h"
#include "framework/values/Errors.h"

namespace framework::WinSystem {

REGISTER(WindowEmptyAnimation)
REGISTER(WindowInitializer)
REGISTER(WindowRegistrator)

std::string WindowType::ToString() const {
  return fmt::format("[WindowType] nameId: {0} priority: {1}", nameId, priority);
}

bool CompositeAnimation::IsShowInProgress() const {
  return std::ranges::any_of(_parts, [](const auto& part) { return part->IsShowInProgress(); });
}
bool CompositeAnimation::IsCloseInProgress() const {
  return std::ranges::any_of(_parts, [](const auto& part) { return part->IsCloseInProgress(); });
}
void CompositeAnimation::ResetToCloseState() {
  for (const auto& part : _parts) part->ResetToCloseState();
  // With both callbacks dropped, a part that reports late has no handler left to run.
  _onShowComplete = _onCloseComplete = nullptr;
}
void CompositeAnimation::Show(std::function<void()> onComplete) {
  _onShowComplete = std::move(onComplete);
  for (const auto& part : _parts)
    part->Show(engine::IfAlive(this, [this] {
      // Each part reports here, but the callback waits until no part is in progress. It is taken
      // out of the field before it runs, so a further report can't run it twice.
      if (!IsShowInProgress()) engine::Fire(std::exchange(_onShowComplete, nullptr));
    }));
}
void CompositeAnimation::Close(std::function<void()> onComplete) {
  _onCloseComplete = std::move(onComplete);
  for (const auto& part : _parts)
    part->Close(engine::IfAlive(this, [this] {
      if (!IsCloseInProgress()) engine::Fire(std::exchange(_onCloseComplete, nullptr));
    }));
}

void BaseWindow::OnCreate() {
  Init();
  // A window placed in a scene has no info yet, so it hides itself until the manager shows it.
  if (IsClosed()) Owner().SetActive(false);
}
void BaseWindow::OnDestroy() {
  // Destroying an open window still runs the clearing hooks, but OnWinClose doesn't fire on this
  // path.
  if (!IsClosed()) ClearState();
  Clear();
}

bool BaseWindow::IsAnimationInProgress() const {
  return _animation && (_animation->IsShowInProgress() || _animation->IsCloseInProgress());
}

void BaseWindow::SetSortingOrder(int sortingOrder) {
  // The first hook still sees the old value in SortingOrder(), the second one already sees the new
  // one.
  OnSortingOrderUpdating(sortingOrder);
  _sortingOrder = sortingOrder;
  SortingOrderUpdatedHandler(sortingOrder);
}

engine::Ref<IOpenCloseAnimation> BaseWindow::CreateOpenCloseAnimation() {
  if (const auto own = Owner().Get<IOpenCloseAnimation>()) return own;
  return &Owner().Add<WindowEmptyAnimation>();
}

void BaseWindow::Show(Info info) {
  // The info is set before any hook runs, so the hooks can use GetInfo() and the window already
  // counts as open.
  _showInfo = std::move(info);
  Owner().SetActive(true);
  if (!_animation) _animation = CreateOpenCloseAnimation();
  OnBeforeOnShow();
  OnShow(*_showInfo);
  // A hook may have called Close() by now, for example OnShow when it finds nothing to show. If
  // that close animation is running, the closing is completed at once instead of starting the show
  // animation over it.
  if (_animation->IsCloseInProgress()) {
    _animation->ResetToCloseState();
    return OnCloseAnimFinished();
  }
  if (_animation->IsShowInProgress()) _animation->ResetToCloseState();
  _animation->Show(engine::IfAlive(this, [this] { OnShowAnimFinished(); }));
}

void BaseWindow::TryClose() {
  if (!IsClosed()) Close();
}

void BaseWindow::Close() {
  if (IsClosed()) return DebugUtils::LogException("[winSystem.BaseWindow] window is already closed");
  // A second Close() during the close animation doesn't repeat OnClose.
  if (!_animation->IsCloseInProgress()) OnClose();
  // Closing while either animation runs cuts it short: a window that is still opening vanishes
  // without a close animation, and a second Close() ends the first one's animation.
  if (IsAnimationInProgress()) {
    _animation->ResetToCloseState();
    return OnCloseAnimFinished();
  }
  OnCloseAnimStart();
  _animation->Close(engine::IfAlive(this, [this] { OnCloseAnimFinished(); }));
}

void BaseWindow::OnCloseAnimFinished() {
  // The state is cleared first, so listeners of OnWinClose find the window closed, inactive and
  // without an info. Firing comes last because a listener may destroy the window, as
  // WindowToRegister does.
  ClearState();
  OnWinClose.Fire(*this);
}

void BaseWindow::ClearState() {
  // Both hooks run while the info is still set; it goes last, so they can read from it what they
  // have to release.
  OnBeforeClearState();
  OnClearState();
  if (IsAnimationInProgress()) _animation->ResetToCloseState();
  Owner().SetActive(false);
  _showInfo = nullptr;
}

namespace {

struct AfterClosing {
  bool destroy = false;
  std::function<void()> unloadResources;
};

}  // namespace

// One setting per world, shared by all WindowToRegister entries and read at the moment a window
// closes.
static const engine::PerWorld<AfterClosing> afterClosing;

void WindowToRegister::SetOptionDestroyAfterClosing(bool value,
                                                    std::function<void()> unloadResourcesCallback) {
  *afterClosing = {value, std::move(unloadResourcesCallback)};
}

engine::Ref<BaseWindow> WindowToRegister::GetWindowInstance() {
  // Made at the first request, and made again at the next one if OnClosed has destroyed the copy.
  if (!_windowInstance) {
    _windowInstance = &GameObjectUtils::AddChild(Owner(), *GetWindowPrefab(), true, false);
    _closed = _windowInstance->OnWinClose.Connect([this](BaseWindow&) { OnClosed(); });
  }
  return _windowInstance;
}

void WindowToRegister::OnClosed() {
  if (!afterClosing->destroy) return;
  // The field is emptied as the copy is destroyed, so HasInstance() turns false and the next
  // request makes a new copy. The unload callback comes after that.
  _closed.Drop();
  std::exchange(_windowInstance, nullptr)->Owner().Destroy();
  engine::Fire(afterClosing->unloadResources);
}

void WinManager::RegisterWindow(engine::Ref<BaseWindowToRegister> window) {
  const WindowType type = window->GetWindowType();
  // Types are keyed by nameId alone, so a second window of the same name is refused even if its
  // priority differs.
  if (!_windows.emplace(type, window).second)
    throw ArgumentError("Window already registered: " + type.ToString());
  // A request for this type may have been waiting for the registration.
  BeginDelayCheck();
  OnWindowRegistered.Fire(*window);
}

void WinManager::UnregisterWindow(const WindowType& type) {
  // An open window leaves the list first, so listeners get OnWindowClosed while the type is still
  // registered, and OnWindowUnregistered after it.
  if (const auto window = FindOpenedWindow(type)) WindowCloseHandler(*window);
  const auto entry = _windows.extract(type);
  if (!entry) throw KeyNotFoundError("Window isn't registered: " + type.ToString());
  BeginDelayCheck();
  OnWindowUnregistered.Fire(type, entry.mapped());
}

engine::Ref<BaseWindow> WinManager::GetWindow(const WindowType& type) const {
  const auto found = _windows.find(type);
  return found == _windows.end() ? nullptr : found->second->GetWindowInstance();
}

void WinManager::ShowWindow(const Info& windowInfo) {
  // The new request's isSingle decides: a single one is dropped if its type is already queued or
  // open, another one only if IsEqual finds a match.
  const auto isSame = [&](const Info& queued) { return queued->Equals(*windowInfo); };
  if (std::ranges::any_of(_showInfo, isSame) || FindOpenedWindow(*windowInfo)) return;
  DebugUtils::Log("Showing window type: " + windowInfo->windowType.ToString());
  // The place is behind all requests of the same priority, so equals open in the order they came.
  // With 10003 and 10005 waiting, 10004 goes between them.
  const auto behind = std::ranges::upper_bound(_showInfo, windowInfo->Priority(), {},
                                               [](const Info& queued) { return queued->Priority(); });
  _showInfo.insert(behind, windowInfo);
  BeginDelayCheck();
}

bool WinManager::CloseWindow(const WindowType& type) {
  DebugUtils::Log("Closing window type: " + type.ToString());
  const auto window = FindOpenedWindow(type);
  if (window) window->Close();
  return bool(window);
}

int WinManager::RemoveWindowOpenRequests(const BaseWindowInfo& info) {
  return int(std::erase_if(_showInfo, [&](const Info& queued) { return queued->Equals(info); }));
}

void WinManager::UnblockWindowShowing(const WindowType& type) {
  const auto blocked = _blockedWindows.find(type);
  if (blocked == _blockedWindows.end())
    return Log::Error("[WinManager] window is already unblocked: " + type.ToString());
  // Blocks are counted: after two blocks the first unblock only lowers the count to 1. The entry
  // must go at zero, since its mere presence means blocked.
  if (--blocked->second > 0) return;
  _blockedWindows.erase(blocked);
  BeginDelayCheck();
}

void WinManager::Restart() {
  _blockedWindows.clear();
  _showInfo.clear();
  // Terminated windows don't fire OnWindowClosed, so whoever follows open windows must listen to
  // OnRestart as well. It fires when queue, blocks and list are already empty.
  TerminateAllOpenedWindows();
  OnRestart.Fire();
}

void WinManager::TerminateAllOpenedWindows() {
  _closeHandlers.clear();
  // The list is emptied before the first Terminate, so a hook that asks the manager finds no open
  // window and can't disturb the loop by changing the list.
  for (const auto& window : std::exchange(_showingWindows, {}))
    if (window) window->Terminate();
}

bool WinManager::HandleBackButtonAction() {
  const auto window = GetActiveWindow();
  // A window that refuses the back key still uses up the press, so the caller doesn't go on to
  // quitting.
  if (window && window->CanBeClosedWithBackButton()) window->TryClose();
  return bool(window);
}

engine::Ref<BaseWindow> WinManager::GetActiveWindow() const {
  const auto first = std::ranges::find_if(_showingWindows, [](const auto& window) { return bool(window); });
  return first == _showingWindows.end() ? nullptr : *first;
}
engine::Ref<BaseWindow> WinManager::FindOpenedWindow(const WindowType& type) const {
  for (const auto& window : _showingWindows)
    if (window && window->GetWindowType() == type) return window;
  return nullptr;
}
engine::Ref<BaseWindow> WinManager::FindOpenedWindow(const BaseWindowInfo& info) const {
  // A window is on the list shortly before Show gives it an info, hence the check for null.
  for (const auto& window : _showingWindows)
    if (window && window->GetInfo() && window->GetInfo()->Equals(info)) return window;
  return nullptr;
}

bool WinManager::IsWindowPended(const WindowType& type) const {
  return std::ranges::any_of(_showInfo, [&](const Info& info) { return info->windowType == type; });
}
bool WinManager::HasAnyReadyToShowRequests() const {
  return std::ranges::any_of(
      _showInfo, [&](const Info& info) { return CanShow(*info) && IsReadyToShow(info->windowType); });
}
bool WinManager::HasAnyNotBlockedOpenRequests() const {
  // Requests for types that aren't registered yet count too, so WaitForAllWindowsClosed keeps
  // waiting for them.
  return std::ranges::any_of(_showInfo,
                             [&](const Info& info) { return !_blockedWindows.contains(info->windowType); });
}
bool WinManager::CanShow(const BaseWindowInfo& windowInfo) const {
  const auto active = GetActiveWindow();
  // An urgent request of priority 5 opens over a normal window of 10003, but not over an urgent
  // one of 3 or of 5.
  return !active || (windowInfo.isUrgent && windowInfo.Priority() < active->Priority());
}
bool WinManager::IsReadyToShow(const WindowType& type) const {
  return !_blockedWindows.contains(type) && IsWindowRegistered(type);
}

void WinManager::BeginDelayCheck() {
  if (const auto dispatcher = EventDispatcher::Instance())
    dispatcher->AddSingleCall({this, &WinManager::CheckWindowShow}, true);
}

void WinManager::CheckWindowShow() {
  // The loop runs over a copy because InternalShowWindow erases the request from _showInfo and
  // goes on using the reference to it.
  for (const Info& info : std::vector(_showInfo)) {
    // The queue is sorted with urgent requests in front, so if this one can't open over the active
    // window, those behind it can't either. A blocked or unregistered type is merely passed over.
    if (!CanShow(*info)) return;
    if (IsReadyToShow(info->windowType)) return InternalShowWindow(info);
  }
}

void WinManager::InternalShowWindow(const Info& windowInfo) {
  std::erase(_showInfo, windowInfo);
  std::erase(_showingWindows, nullptr);
  const auto window = GetWindow(windowInfo->windowType);
  _showingWindows.insert(_showingWindows.begin(), window);
  UpdateSortingOrders();
  // The connection must exist before Show, which can finish a closing before it returns.
  _closeHandlers[window.Get()] =
      window->OnWinClose.Connect([this](BaseWindow& closed) { WindowCloseHandler(closed); });
  window->Show(windowInfo);
  OnWindowOpened.Fire(windowInfo->windowType);
}

void WinManager::WindowCloseHandler(BaseWindow& window) {
  _closeHandlers.erase(&window);
  const WindowType type = window.GetWindowType();
  // Sorting orders are renewed before OnWindowClosed fires, so listeners already see the next
  // window as active with order 0.
  if (std::erase(_showingWindows, &window)) {
    UpdateSortingOrders();
    OnWindowClosed.Fire(type);
  } else {
    DebugUtils::LogException(fmt::format("[winSystem.WinManager] window wasn't opened!!! {0} {1}",
                                         window.Owner().name, type.ToString()));
  }
  BeginDelayCheck();
}

void WinManager::UpdateSortingOrders() {
  for (size_t i = 0; i < _showingWindows.size(); ++i)
    if (_showingWindows[i]) _showingWindows[i]->SetSortingOrder(int(i));
}

engine::Until WaitForAllWindowsClosed() {
  return engine::Until([] {
    const WinManager& manager = WinManager::Instance();
    // Blocked requests don't hold up the wait, as they could keep it going without end.
    return !manager.HasAnyNotBlockedOpenRequests() && !manager.GetActiveWindow();
  });
}

void WindowRegistrator::OnCreate() {
  WinManager& manager = WinManager::Instance();
  const std::string place =
      fmt::format("in scene: {0} object: {1}", Owner().Scene() ? Owner().Scene()->name : "", Owner().name);
  for (const auto& window : SceneWindows) {
    if (!window) {
      Log::Warning("[WindowRegistrator] Zero window {0}", place);
    } else if (const WindowType type = window->GetWindowType(); manager.IsWindowRegistered(type)) {
      Log::Error("[WindowRegistrator] Window already registered. Second registration occurs {0}", place);
    } else {
      // Only types registered here are remembered, so OnDestroy leaves alone a type that was
      // refused as a duplicate and belongs to someone else.
      _registeredTypes.push_back(type);
      manager.RegisterWindow(window);
    }
  }
}

void WindowRegistrator::OnDestroy() {
  // The list is emptied before the events of unregistering fire, so no type is unregistered twice,
  // which would throw.
  for (const WindowType& type : std::exchange(_registeredTypes, {}))
    WinManager::Instance().UnregisterWindow(type);
}

void BaseWindowBackground::Init() {
  WinManager& manager = WinManager::Instance();
  const auto update = [this] { UpdateVisibility(WinManager::Instance().GetActiveWindow()); };
  _connections += manager.OnWindowClosed.Connect([=](const WindowType&) { update(); });
  _connections += manager.OnWindowOpened.Connect([=](const WindowType&) { update(); });
  _connections += manager.OnRestart.Connect(update);
  // Windows may have opened before this object was created, so the first update can't wait for an
  // event.
  update();
}

}  // namespace framework::WinSystem

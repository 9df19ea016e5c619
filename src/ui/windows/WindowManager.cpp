/*
 * Queues requests for windows, opens them in turn and tells their openers when they have ended.
 * ShowWindow sorts a request into the waiting list; Update, once a frame, takes out what CanShow
 * allows, and DrawWindow and Put open it. A window's close event leads to Forget, which lights the
 * window below and leaves the request to End, so that the next Update tells its opener. Whatever
 * changes what may open has to set _needToCheckWindowsToShow, or Update returns at once.
 */
#include "WindowManager.h"

#include <algorithm>

#include "app/services/Game.h"
#include "app/services/GlobalComponents.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace ui {

using namespace engine;

static const PerWorld<WindowManager> manager;
WindowManager& WindowManager::Current() { return *manager; }

WindowManager::WindowManager() {
  // Before the frame's new objects start, so that a window has found its shape when it is first drawn.
  _connections += World::Current().Input.Connect([this] { Update(); });
  _connections += app::Game::OnSceneLoadBegin().Connect([this](const std::string&) { OnSceneLoadBegin(); });
  _connections += app::GlobalComponents::OnResetBegin().Connect([this] { OnSceneLoadBegin(); });
  _connections += app::GlobalComponents::OnReset().Connect(
      [this] { Drop([](const BaseWindowInfo& info) { return !info.survivesReset; }); });
}

// --- Requests

void WindowManager::ShowWindow(WindowInfo info) {
  if (!info) throw framework::ArgumentError("Info is null");
  _needToCheckWindowsToShow = true;
  // NextRequest foretells this number: after 4 requests it gives 5, and AllowOpenWindowsFrom(5)
  // lets the next one open while the first four may have to wait.
  ++_requests;
  const auto isSame = [&](const WindowInfo& other) { return other->Equals(*info); };
  const auto same = std::ranges::find_if(_windowsToShow, isSame, &Waiting::info);
  // An equal request that waits keeps its place but counts as asked for now. The new one is ended,
  // so its opener is told as well.
  if (same != _windowsToShow.end()) same->request = _requests;
  if (same != _windowsToShow.end() || std::ranges::any_of(_openedWindows, isSame, &Opened::info))
    return End(info);
  // Finds the first one of lower priority, so equals stay in the order they came: with 9, 5, 5, 1
  // waiting, a new 5 goes before the 1.
  const auto place = std::ranges::upper_bound(_windowsToShow, info->Priority(), std::greater(),
                                              [](const Waiting& other) { return other.info->Priority(); });
  _windowsToShow.insert(place, {std::move(info), _requests});
}

template <class Condition>
void WindowManager::Drop(const Condition& condition) {
  // A pass of its own, since End needs the infos that erase_if then removes.
  for (const auto& [info, _] : _windowsToShow)
    if (condition(*info)) End(info);
  std::erase_if(_windowsToShow, [&](const Waiting& waiting) { return condition(*waiting.info); });
}
void WindowManager::CancelWindow(WindowType type) {
  Drop([=](const BaseWindowInfo& info) { return info.type == type; });
}

void WindowManager::AllowOpenWindowsFrom(size_t request) {
  _allowedFrom = request;
  _needToCheckWindowsToShow = true;
}
void WindowManager::OnSceneLoadBegin() {
  _hasOpenedAny = false;
  AllowOpenWindows(false);
  Drop([](const BaseWindowInfo& info) { return info.destroyOnSceneUnload; });
}

// The opener may ask for another window, or stand in a scene that is just going, so it hears of this later.
void WindowManager::End(const WindowInfo& info) {
  _ended.push_back(info);
  _needToCheckWindowsToShow = true;
}

// --- Windows

void WindowManager::RegisterWindow(BaseWindow& window) {
  const WindowType type = window.GetWindowType();
  auto& place = _registeredWindows[type];
  if (place && place != &window)
    framework::Log::Trace("Window already registered: {0}. Update ref", NameOf(type));
  place = &window;
  _needToCheckWindowsToShow = true;
}
void WindowManager::UnregisterWindow(const BaseWindow& window) {
  std::erase_if(_registeredWindows, [&](const auto& entry) { return entry.second == &window; });
}

bool WindowManager::IsWindowRegistered(WindowType type) const {
  const auto found = _registeredWindows.find(type);
  return found != _registeredWindows.end() && found->second;
}
Ref<BaseWindow> WindowManager::GetWindow(WindowType type) const {
  return IsWindowRegistered(type) ? _registeredWindows.at(type)->GetWindow() : nullptr;
}

bool WindowManager::IsWindowOpened(WindowType type) const {
  return std::ranges::any_of(_openedWindows, [=](const Opened& opened) { return opened.info->type == type; });
}
bool WindowManager::IsWindowTop(WindowType type) const {
  return IsAnyWindowOpened() && _openedWindows.back().info->type == type;
}
bool WindowManager::IsLastWindowGoing() const {
  const bool isLast = _openedWindows.size() == 1 && _windowsToShow.empty();
  return isLast && _openedWindows[0].window && _openedWindows[0].window->IsClosing();
}
bool WindowManager::WillOpenWindow(WindowType type) const {
  return std::ranges::any_of(_windowsToShow,
                             [=](const Waiting& waiting) { return waiting.info->type == type; });
}
bool WindowManager::CanOpenNewWindow() const {
  return std::ranges::any_of(_windowsToShow, [&](const Waiting& waiting) { return CanShow(waiting); });
}
bool WindowManager::TryCloseActiveWindow() {
  return IsAnyWindowOpened() && _openedWindows.back().window && _openedWindows.back().window->TryClose();
}
// Like a tap, it means nothing that the player hasn't seen.
bool WindowManager::OnBack() {
  // Needs an open window: DrawWindow connects the key, and Forget drops it with the last one. A
  // shielded window uses the key up without closing.
  const auto top = _openedWindows.back().window;
  return (top && top->IsShielded()) || TryCloseActiveWindow();
}

// --- Opening and closing

void WindowManager::Update() {
  // Cleared before the work, so that what is asked for or ended meanwhile sets it again for the
  // next frame.
  if (!std::exchange(_needToCheckWindowsToShow, false)) return;
  // The list is taken out first, because an opener may cause further calls of End, which would
  // change it under the loop. An error in one opener doesn't keep the others from being told.
  for (const auto& info : std::exchange(_ended, {})) World::Current().Guard([&] { Fire(info->onClose); });
  OpenWaiting();
}

// Each request is looked at once in a frame: a window that closes at once and asks for itself again waits.
void WindowManager::OpenWaiting() {
  size_t place = 0;
  // After a removal the next request slides into the same place, so only a refusal moves on. With
  // A, B, C waiting and only B allowed, place goes 0, 1, 1, 2.
  for (size_t left = _windowsToShow.size(); left > 0 && place < _windowsToShow.size(); --left) {
    if (!CanShow(_windowsToShow[place])) {
      ++place;
      continue;
    }
    const WindowInfo info = _windowsToShow[place].info;
    // Removed before it is drawn, as a window that opens may ask for others and so change the
    // list.
    _windowsToShow.erase(_windowsToShow.begin() + ptrdiff_t(place));
    DrawWindow(info);
  }
}

bool WindowManager::CanShow(const Waiting& waiting) const {
  const BaseWindowInfo& info = *waiting.info;
  if (!IsWindowRegistered(info.type)) return false;
  if (IsAnyWindowOpened()) {
    const BaseWindowInfo& top = *_openedWindows.back().info;
    // Over an open window only an urgent one may come, and no type twice.
    if (IsWindowOpened(info.type) || !info.isUrgent) return false;
    // Two urgent ones are compared, and a tie waits; a top window that isn't urgent gives way to
    // whatever is.
    if (top.isUrgent && top.Priority() >= info.Priority()) return false;
  }
  // _allowedFrom is 0 when all may open and the largest number when none may. Requests that
  // needn't wait for the scene pass in either case.
  return waiting.request >= _allowedFrom || !info.showAfterSceneLoad;
}

void WindowManager::DrawWindow(const WindowInfo& info) {
  World& world = World::Current();
  Ref<BaseWindow> window;
  world.Guard([&] { window = GetWindow(info->type); });  // which may have to be made first
  // No window could be had, so the request counts as ended and its opener doesn't wait for ever.
  if (!window) return End(info);
  if (IsAnyWindowOpened()) _openedWindows.back().window->ToDark();
  // Listed before it opens, so that an equal request made during the opening is found here. Put
  // fills in the window.
  _openedWindows.push_back({nullptr, info, {}});
  Put(*window, _openedWindows.size() - 1);
  // Put may have closed it already; then it gets no back key and no opening events.
  if (!IsWindowOpened(info->type)) return;
  // The youngest is asked first: windows lie above whatever else the back key closes.
  _backKey = Touches::OnBack([this] { return OnBack(); });
  _hasOpenedAny = true;
  // Raised only on the change from none to some; Forget leaves the flag set while another window
  // can follow.
  if (!std::exchange(_isAnyWindowOpened, true)) world.Raise(OnFirstWindowShow);
  world.Raise(OnWindowOpened);
}

std::vector<WindowManager::Opened>::iterator WindowManager::FindOpened(const BaseWindow& window) {
  return std::ranges::find_if(_openedWindows, [&](const Opened& opened) { return opened.window == &window; });
}

void WindowManager::Replace(const BaseWindow& placeholder, BaseWindow& window) {
  const auto found = FindOpened(placeholder);
  if (found != _openedWindows.end()) Put(window, size_t(found - _openedWindows.begin()));
}

// A window may close while it opens. An error there closes it, too.
void WindowManager::Put(BaseWindow& window, size_t place) {
  constexpr float stepBetweenWindows = -20;
  Opened& opened = _openedWindows[place];
  opened.window = &window;
  opened.closing = window.OnWindowClose.Connect([this](BaseWindow& closed) { Forget(closed); });
  engine::Transform& transform = window.Owner().transform;
  const Vector3 position = transform.Position();
  // Place 0 stands at 0, place 1 at -20, place 2 at -40; x and y stay.
  transform.SetPosition(Vector3(position.x, position.y, stepBetweenWindows * float(place)));

  // A copy, since OpenWindow may close windows or ask for others, and opened needn't be valid
  // after that.
  const WindowInfo info = opened.info;
  bool isOpen = false;
  World::Current().Guard([&] {
    window.OpenWindow(info);
    isOpen =
        window.Owner().IsActiveInHierarchy();  // nobody sees one in an inactive scene, so nobody closes it
  });
  if (!isOpen) {
    window.CloseAtOnce();
    // The close event may have led here before; a second call finds no entry and does nothing.
    Forget(window);
  } else if (IsWindowTop(info->type)) {
    // A window that was loaded beneath another stays unlit until that one closes.
    window.ToLight();
  }
}

void WindowManager::Forget(const BaseWindow& window) {
  const auto found = FindOpened(window);
  if (found == _openedWindows.end()) return;
  const bool wasTop = found + 1 == _openedWindows.end();
  // Moved out because erase destroys the entry, and End still needs its info.
  const Opened closed = std::move(*found);
  _openedWindows.erase(found);
  End(closed.info);

  World& world = World::Current();
  if (wasTop && IsAnyWindowOpened()) {
    const auto top = _openedWindows.back().window;
    top->ToLight();
    top->OnUpdateLayer();
  }
  if (!IsAnyWindowOpened()) _backKey.Drop();
  // The exchange stands last, so the flag falls only when nothing is open and nothing that waits
  // could open now. A request without a registered window doesn't hold the event back.
  if (!IsAnyWindowOpened() && !CanOpenNewWindow() && std::exchange(_isAnyWindowOpened, false))
    world.Raise(OnLastWindowClose);
  world.Raise(OnWindowClosed);
}

}  // namespace ui

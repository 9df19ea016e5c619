#pragma once

#include <limits>
#include <map>
#include <vector>

#include "BaseWindow.h"

namespace ui {

// Opens the game's windows: one after the other, and over an open one only what is urgent and more important.
// Each scene registers a window for each type that can open in it. Requests that find no window, or come
// while windows aren't allowed, wait.
class WindowManager : public engine::Object {
 public:
  static WindowManager& Current();
  WindowManager();

  // Opens nothing before the next frame.
  void ShowWindow(WindowInfo info);
  void CancelWindow(WindowType type);  // only what waits

  // A scene that begins to load forbids windows, until it is there and allows them.
  void AllowOpenWindows(bool allow) { AllowOpenWindowsFrom(allow ? 0 : noRequest); }
  // What was asked for earlier in the run goes on waiting.
  void AllowOpenWindowsFrom(size_t request);
  size_t NextRequest() const { return _requests + 1; }
  bool CanOpenWindows() const { return _allowedFrom == 0; }
  // What is asked for now opens, though others may have to wait.
  bool TakesRequests() const { return _allowedFrom != noRequest; }
  void OnSceneLoadBegin();

  void RegisterWindow(BaseWindow& window);
  void UnregisterWindow(const BaseWindow& window);  // does nothing when another one has taken its place
  bool IsWindowRegistered(WindowType type) const;
  engine::Ref<BaseWindow> GetWindow(WindowType type) const;
  // Opens a window where the one that has loaded it stands.
  void Replace(const BaseWindow& placeholder, BaseWindow& window);

  bool IsWindowOpened(WindowType type) const;
  bool IsAnyWindowOpened() const { return !_openedWindows.empty(); }
  bool IsWindowTop(WindowType type) const;
  bool IsLastWindowGoing() const;                      // and none waits to follow it
  bool HasOpenedAny() const { return _hasOpenedAny; }  // since this scene began to load
  bool WillOpenWindow(WindowType type) const;
  bool WillOpenAnyWindow() const { return !_windowsToShow.empty(); }
  bool CanOpenNewWindow() const;
  bool TryCloseActiveWindow();  // false leaves the back key to others

  engine::Event<> OnFirstWindowShow;
  engine::Event<> OnLastWindowClose;  // and none follows at once
  engine::Event<> OnWindowOpened;
  engine::Event<> OnWindowClosed;

 private:
  static constexpr size_t noRequest = std::numeric_limits<size_t>::max();
  struct Waiting {
    WindowInfo info;
    size_t request;  // counted from 1
  };
  struct Opened {
    engine::Ref<BaseWindow> window;
    WindowInfo info;
    engine::Connection closing;
  };

  bool OnBack();
  void Update();
  void OpenWaiting();
  bool CanShow(const Waiting& waiting) const;
  void DrawWindow(const WindowInfo& info);
  void Put(BaseWindow& window, size_t place);
  std::vector<Opened>::iterator FindOpened(const BaseWindow& window);
  void Forget(const BaseWindow& window);
  void End(const WindowInfo& info);
  template <class Condition>
  void Drop(const Condition& condition);

  std::map<WindowType, engine::Ref<BaseWindow>> _registeredWindows;
  std::vector<Waiting> _windowsToShow;  // the most important first, then who came first
  std::vector<Opened> _openedWindows;   // the top one last
  std::vector<WindowInfo> _ended;       // whose openers are to be told
  bool _isAnyWindowOpened = false;      // as the events tell it
  size_t _requests = 0, _allowedFrom = noRequest;
  bool _hasOpenedAny = false;
  bool _needToCheckWindowsToShow = false;
  engine::Connection _backKey;
  engine::Connections _connections;
};

}  // namespace ui

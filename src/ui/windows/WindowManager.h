#pragma once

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
  void AllowOpenWindows(bool allow);
  bool CanOpenWindows() const { return _canOpenWindows; }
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
  struct Opened {
    engine::Ref<BaseWindow> window;
    WindowInfo info;
    engine::Connection closing;
  };

  void Update();
  void OpenWaiting();
  bool CanShow(const BaseWindowInfo& info) const;
  void DrawWindow(const WindowInfo& info);
  void Put(BaseWindow& window, size_t place);
  std::vector<Opened>::iterator FindOpened(const BaseWindow& window);
  void Forget(const BaseWindow& window);
  void End(const WindowInfo& info);
  template <class Condition>
  void Drop(const Condition& condition);

  std::map<WindowType, engine::Ref<BaseWindow>> _registeredWindows;
  std::vector<WindowInfo> _windowsToShow;  // the most important first, then who came first
  std::vector<Opened> _openedWindows;      // the top one last
  std::vector<WindowInfo> _ended;          // whose openers are to be told
  bool _isAnyWindowOpened = false;         // as the events tell it
  bool _canOpenWindows = false;
  bool _hasOpenedAny = false;
  bool _needToCheckWindowsToShow = false;
  engine::Connection _backKey;
  engine::Connections _connections;
};

}  // namespace ui

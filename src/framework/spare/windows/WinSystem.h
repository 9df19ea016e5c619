/*
 * Defines the parts of a window queue: requests, windows, the entries that supply windows, and the
 * manager that brings them together. A BaseWindowInfo goes to WinManager::ShowWindow, waits there,
 * and is then handed to the BaseWindow that the entry registered for its type supplies. A window
 * placed in a scene is its own entry, while a WindowToRegister copies one from a prefab when it is
 * needed. A request may be queued before its type is registered, but it opens only afterwards.
 */
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Event.h"
#include "framework/json/Json.h"
#include "framework/spare/frame/Singleton.h"

// A queue of windows that are shown one at a time, the most important first. The game has a manager of its
// own; this one is for those that don't.
namespace framework::WinSystem {

// Identified by nameId alone: both operators ignore the priority, so a type built from just a name
// finds the registered window in the maps.
struct WindowType {
  std::string nameId;
  int priority = 0;  // the lower, the more important

  std::string ToString() const;
  bool operator==(const WindowType& other) const { return nameId == other.nameId; }
  bool operator<(const WindowType& other) const { return nameId < other.nameId; }
};

// A request to open a window. Urgent ones come before all others, and over open windows.
class BaseWindowInfo : public engine::Object {
 public:
  BaseWindowInfo(WindowType type, bool single, bool urgent)
      : windowType(std::move(type)), isSingle(single), isUrgent(urgent) {}

  const WindowType windowType;
  const bool isSingle;  // one request of this type at a time
  const bool isUrgent;

  // The offset keeps urgent requests in front as long as type priorities stay within 0 to 9999: a
  // type of 5 gives 5 when urgent and 10005 when not.
  int Priority() const { return windowType.priority + (isUrgent ? 0 : 10000); }
  // Not symmetric: it is the argument's isSingle that counts. The manager therefore passes the new
  // request as the argument and calls this on the queued or shown one.
  bool Equals(const BaseWindowInfo& info) const {
    return windowType == info.windowType && (info.isSingle || IsEqual(info));
  }

 protected:
  // By default a request equals only itself. An override can compare contents, so that requests
  // with the same data count as one.
  virtual bool IsEqual(const BaseWindowInfo& info) const { return this == &info; }
};
using EmptyWindowInfo = BaseWindowInfo;

// IsEqual isn't overridden here, so two requests that aren't single stay separate even if they
// carry the same data.
class WindowInfoWithSimpleData : public BaseWindowInfo {
 public:
  WindowInfoWithSimpleData(JsonObject data, WindowType type, bool single, bool urgent)
      : BaseWindowInfo(std::move(type), single, urgent), _data(std::move(data)) {}

  bool GetBool(std::string_view key) const { return _data.GetBoolean(key); }
  int GetInt(std::string_view key) const { return _data.GetInt(key); }
  std::string GetString(std::string_view key) const { return _data.GetString(key); }

 private:
  const JsonObject _data;
};

// Needed ahead of its definition because the entry below returns a reference to it, while
// BaseWindow itself derives from that entry.
class BaseWindow;

// Makes a window known to the manager.
class BaseWindowToRegister : public engine::Component {
 public:
  virtual WindowType GetWindowType() const = 0;
  // Lets a caller ask without causing a window to be made, which GetWindowInstance may do.
  virtual bool HasInstance() const = 0;
  virtual engine::Ref<BaseWindow> GetWindowInstance() = 0;

  DESCRIBE(BaseWindowToRegister, (Component))
};

class IOpenCloseAnimation {
 public:
  virtual ~IOpenCloseAnimation() = default;
  virtual bool IsShowInProgress() const = 0;
  virtual bool IsCloseInProgress() const = 0;
  // BaseWindow completes the closing itself after this call and doesn't wait for a callback. Both
  // states should read as not in progress afterwards.
  virtual void ResetToCloseState() = 0;
  virtual void Show(std::function<void()> onComplete) = 0;
  virtual void Close(std::function<void()> onComplete) = 0;
};

// Stands in when a window has no animation of its own. The callback runs inside the call, so such
// a window is fully closed when Close() returns. The callback must not be empty.
class WindowEmptyAnimation : public engine::Component, public IOpenCloseAnimation {
 public:
  bool IsShowInProgress() const override { return false; }
  bool IsCloseInProgress() const override { return false; }
  void ResetToCloseState() override {}
  void Show(std::function<void()> onComplete) override { onComplete(); }
  void Close(std::function<void()> onComplete) override { onComplete(); }

  DESCRIBE(WindowEmptyAnimation, (Component))
};

// Several at once; it is complete when none is in progress any more.
class CompositeAnimation : public engine::Object, public IOpenCloseAnimation {
 public:
  explicit CompositeAnimation(std::vector<engine::Ref<IOpenCloseAnimation>> parts)
      : _parts(std::move(parts)) {}

  bool IsShowInProgress() const override;
  bool IsCloseInProgress() const override;
  void ResetToCloseState() override;
  void Show(std::function<void()> onComplete) override;
  void Close(std::function<void()> onComplete) override;

 private:
  std::vector<engine::Ref<IOpenCloseAnimation>> _parts;
  // Each is set only from the start of a run until its callback is taken out or the animation is
  // reset.
  std::function<void()> _onShowComplete;
  std::function<void()> _onCloseComplete;
};

// A window, open as long as it has an info. Its object is inactive while it is closed.
class BaseWindow : public BaseWindowToRegister {
 public:
  using Info = std::shared_ptr<BaseWindowInfo>;

  bool HasInstance() const override { return true; }
  engine::Ref<BaseWindow> GetWindowInstance() override { return this; }

  const Info& GetInfo() const { return _showInfo; }
  // The -1 of a window without an info is below the priority of ordinary requests, so CanShow lets
  // none of them open over it.
  int Priority() const { return _showInfo ? _showInfo->Priority() : -1; }
  bool IsClosed() const { return !_showInfo; }
  bool IsAnimationInProgress() const;
  int SortingOrder() const { return _sortingOrder; }  // 0 for the active one
  void SetSortingOrder(int sortingOrder);

  void Show(Info info);  // for the manager
  void Close();
  // Runs the clearing hooks, but neither OnClose nor the close animation nor OnWinClose.
  void Terminate() { ClearState(); }  // without a word
  // The back key comes in through here, so an override can ask the player first or ignore the key.
  virtual void TryClose();
  virtual bool CanBeClosedWithBackButton() const { return true; }

  void OnCreate() override;
  void OnDestroy() override;

  engine::Event<BaseWindow&> OnWinClose;
  DESCRIBE(BaseWindow, (BaseWindowToRegister))

 protected:
  virtual void Init() {}
  virtual void Clear() {}
  // On a normal way through, the hooks below run as OnBeforeOnShow, OnShow, OnShowAnimFinished,
  // then OnClose, OnCloseAnimStart, OnCloseAnimFinished, OnBeforeClearState, OnClearState. When an
  // animation is cut short, OnCloseAnimStart or OnShowAnimFinished can be left out, so nothing
  // that must be undone should depend on them.
  virtual void OnSortingOrderUpdating(int /*sortingOrder*/) {}
  virtual void SortingOrderUpdatedHandler(int sortingOrder) = 0;
  virtual void OnBeforeOnShow() {}
  virtual void OnShow(BaseWindowInfo& /*info*/) {}
  virtual void OnShowAnimFinished() {}
  virtual void OnClose() {}
  virtual void OnCloseAnimStart() {}
  // An override has to call this one, because it clears the state and fires OnWinClose; without it
  // the manager would keep the window on its list.
  virtual void OnCloseAnimFinished();
  virtual void OnBeforeClearState() {}
  virtual void OnClearState() {}
  virtual engine::Ref<IOpenCloseAnimation> CreateOpenCloseAnimation();

 private:
  void ClearState();

  // Chosen at the first Show and kept for later ones; null until then.
  engine::Ref<IOpenCloseAnimation> _animation;
  Info _showInfo;
  int _sortingOrder = 0;
};

// An entry that makes its window from a template at the first use.
class WindowToRegister : public BaseWindowToRegister {
 public:
  static void SetOptionDestroyAfterClosing(bool value, std::function<void()> unloadResourcesCallback);

  bool HasInstance() const override { return bool(_windowInstance); }
  engine::Ref<BaseWindow> GetWindowInstance() override;

  DESCRIBE(WindowToRegister, (BaseWindowToRegister))

 protected:
  virtual engine::Ref<BaseWindow> GetWindowPrefab() const = 0;

 private:
  void OnClosed();

  // Null before the first use, and again after a closing if the option to destroy is set.
  engine::Ref<BaseWindow> _windowInstance;
  engine::Connection _closed;
};

class WindowInitializer : public WindowToRegister {
 public:
  // Asks the prefab, so the type is known before any copy exists. The prefab must be set before
  // the entry is registered.
  WindowType GetWindowType() const override { return windowPrefab->GetWindowType(); }

  engine::Ref<BaseWindow> windowPrefab;
  DESCRIBE(WindowInitializer, (WindowToRegister), windowPrefab)

 protected:
  engine::Ref<BaseWindow> GetWindowPrefab() const override { return windowPrefab; }
};

class WinManager : public Singleton<WinManager> {
 public:
  using Info = BaseWindow::Info;

  void RegisterWindow(engine::Ref<BaseWindowToRegister> window);
  void UnregisterWindow(const WindowType& type);
  bool IsWindowRegistered(const WindowType& type) const { return _windows.contains(type); }
  engine::Ref<BaseWindow> GetWindow(const WindowType& type) const;

  void ShowWindow(const Info& windowInfo);
  bool CloseWindow(const WindowType& type);
  int RemoveWindowOpenRequests(const BaseWindowInfo& info);
  // Counted, so each call needs its own UnblockWindowShowing. A window of this type that is
  // already open stays open.
  void BlockWindowShowing(const WindowType& type) { ++_blockedWindows[type]; }
  void UnblockWindowShowing(const WindowType& type);
  void Restart();
  // Leaves waiting requests and blocks in place; Restart clears these too.
  void TerminateAllOpenedWindows();
  bool HandleBackButtonAction();  // whether any window was open

  engine::Ref<BaseWindow> GetActiveWindow() const;
  engine::Ref<BaseWindow> FindOpenedWindow(const WindowType& type) const;
  engine::Ref<BaseWindow> FindOpenedWindow(const BaseWindowInfo& info) const;
  bool IsWindowOpened(const WindowType& type) const { return bool(FindOpenedWindow(type)); }
  bool IsWindowOpened(const BaseWindowInfo& info) const { return bool(FindOpenedWindow(info)); }
  bool IsWindowPended(const WindowType& type) const;
  bool HasAnyWindowOpenRequests() const { return !_showInfo.empty(); }
  bool HasAnyWindowsOrOpenRequests() const { return GetActiveWindow() || HasAnyWindowOpenRequests(); }
  bool HasAnyReadyToShowRequests() const;
  bool HasAnyNotBlockedOpenRequests() const;
  bool CanShow(const BaseWindowInfo& windowInfo) const;
  bool IsReadyToShow(const WindowType& type) const;
  // Entries may be null, so check each before use.
  const std::vector<engine::Ref<BaseWindow>>& AllShowingWindows() const { return _showingWindows; }

  engine::Event<const WindowType&> OnWindowOpened;
  // Fires as well when an open window is unregistered, but not for windows ended by Restart.
  engine::Event<const WindowType&> OnWindowClosed;
  engine::Event<BaseWindowToRegister&> OnWindowRegistered;
  engine::Event<const WindowType&, const engine::Ref<BaseWindowToRegister>&> OnWindowUnregistered;
  engine::Event<> OnRestart;

 private:
  void BeginDelayCheck();
  void CheckWindowShow();
  void InternalShowWindow(const Info& windowInfo);
  void WindowCloseHandler(BaseWindow& window);
  void UpdateSortingOrders();

  std::map<WindowType, engine::Ref<BaseWindowToRegister>> _windows;
  std::vector<Info> _showInfo;                           // waiting, in the order in which they will open
  std::vector<engine::Ref<BaseWindow>> _showingWindows;  // the active one first
  // The connections to OnWinClose, one for each window shown, kept until it closes or is
  // terminated.
  std::map<const BaseWindow*, engine::Connection> _closeHandlers;
  // Holds counts above zero only, since IsReadyToShow just asks whether the type is present.
  std::map<WindowType, int> _blockedWindows;
};

// co_await WaitForAllWindowsClosed();
engine::Until WaitForAllWindowsClosed();

// Registers the windows of a scene as long as the scene lives.
class WindowRegistrator : public engine::Component {
 public:
  void OnCreate() override;
  void OnDestroy() override;

  // Read once in OnCreate, so it must be filled by then; later additions aren't registered.
  std::vector<engine::Ref<BaseWindowToRegister>> SceneWindows;
  DESCRIBE(WindowRegistrator, (Component), SceneWindows)

 private:
  std::vector<WindowType> _registeredTypes;
};

// What stands behind the windows: it learns which one is active.
class BaseWindowBackground : public engine::Component {
 public:
  void OnCreate() override { Init(); }
  void OnDestroy() override { _connections.Clear(); }

  DESCRIBE(BaseWindowBackground, (Component))

 protected:
  // An override should call this one, or no change of the active window reaches UpdateVisibility.
  virtual void Init();
  // Gets a null reference when no window is open. The first call comes from within Init, so a
  // derived class must be ready by then.
  virtual void UpdateVisibility(const engine::Ref<BaseWindow>& activeWindow) = 0;

 private:
  engine::Connections _connections;
};

}  // namespace framework::WinSystem

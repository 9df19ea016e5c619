#pragma once

#include <functional>
#include <memory>
#include <string>

#include "WindowType.h"
#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"

namespace ui {

// A request to open a window. It never changes once it is handed over.
struct BaseWindowInfo : WindowFlags {
  explicit BaseWindowInfo(WindowType type) : WindowFlags(FlagsOf(type)), type(type) {}
  virtual ~BaseWindowInfo() = default;

  const WindowType type;
  // Called once for each request: a frame after its window has closed, or when it will never open.
  std::function<void()> onClose;

  int Priority() const { return windowPriority + (isUrgent ? 10000 : 0); }
  // Of equal requests only the first counts.
  virtual bool Equals(const BaseWindowInfo& other) const { return other.isSingle && type == other.type; }
};
using WindowInfo = std::shared_ptr<const BaseWindowInfo>;

// A window over the game. Whoever wants one hands a request to the window manager, which opens it when its
// turn has come. Nearly all derive from WindowOf, which knows their requests.
//
// An animator on its object shows how it comes ("Appear") and goes ("Close").
class BaseWindow : public engine::Component {
 public:
  using WindowTypeEnum = WindowType;
  static void Show(WindowInfo info);

  virtual WindowType GetWindowType() const = 0;
  // What it was opened with; none before that.
  virtual WindowInfo GetInfo() const { return _info; }
  // The one that opens, where this one only stands for it.
  virtual engine::Ref<BaseWindow> GetWindow() { return this; }

  void Close();
  void CloseAtOnce();  // without a farewell
  bool IsClosing() const { return _isClosing; }
  bool IsShielded() const { return _shield && _shield->IsActive(); }  // it has just opened, or fades
  // For who calls back late: closes this window, but not the same one that has closed and opened again.
  std::function<void()> ClosesThis();
  // The player wants to go back. False leaves the wish to whatever lies below.
  virtual bool TryClose();
  engine::Event<BaseWindow&> OnWindowClose;

  // The window manager opens it, and tells it whether another one lies on top.
  virtual void OpenWindow(WindowInfo info);
  virtual void ToDark();
  virtual void ToLight();
  virtual void OnUpdateLayer() {}  // the one on top has gone

  void OnAppearAnimationComplete() {}
  void OnClosingAnimationComplete() { _hasFaded = true; }
  void OnDisable() override;
  DESCRIBE(BaseWindow, (Component), windowAnimator, Close, OnAppearAnimationComplete,
           OnClosingAnimationComplete)

  engine::Ref<engine::Animator> windowAnimator;  // that of its own object, unless set

 protected:
  virtual bool IsTrackable() const { return true; }  // the server hears of what is done with it
  void TrackAction(const std::string& action, std::function<void()> onSuccess = nullptr,
                   std::function<void()> onError = nullptr) const;

  virtual double WaitBeforeCloseTime() const { return windowAnimator ? 17. / 60 : 0; }
  virtual engine::Task<> WaitClose();
  virtual void OnClosed() {}
  // A cross that always closes it, whatever lies over its own one and whatever it waits for.
  void ShowWayOut(bool isShown);
  virtual bool DisableGoOnClose() const { return true; }  // its object is switched off while it is closed

 private:
  engine::Task<> ShieldAtFirst();
  engine::Task<> CloseLater();
  void FinishClosing();
  void ShieldButtons();

  WindowInfo _info;
  bool _isOpen = false;
  bool _isClosing = false;
  bool _hasFaded = false;
  engine::Ref<engine::SceneObject> _shield, _wayOut;
};

}  // namespace ui

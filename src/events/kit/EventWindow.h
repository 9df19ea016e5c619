#pragma once

#include "TimedEvent.h"
#include "ui/windows/WindowOf.h"

namespace events {

// Makes an event's window known: the switch by which the local server starts the event, and how to open the
// window for a trial. It stands once, in the window's .cpp.
//
//   REGISTER_EVENT_WINDOW(DiscountEventWindow, "discount", DiscountEventWindow::Open())
//
// The template is in the event's bundle, where the event's names say.
#define REGISTER_EVENT_WINDOW(Class, eventSwitch, ...)                                                  \
  REGISTER(Class)                                                                                       \
  [[maybe_unused]] static const bool registeredWindow##Class =                                          \
      (::ui::RegisterWindowClass({Class::type, #Class, [] { __VA_ARGS__; }, Class::Path, eventSwitch}), \
       true);

// What the windows of all events do alike: they shield themselves while something is asked, and sell. Whoever
// would wait long, or can't go on after a failure, can always leave.
class BaseEventWindow : public ui::BaseWindow {
 public:
  DESCRIBE(BaseEventWindow, (BaseWindow))

 protected:
  // Follows the event as long as the window is open.
  void Follow(TimedEvent& event);
  virtual void OnState() = 0;              // there is a new one
  virtual void OnEventOver() { Close(); }  // there is none
  // The shop has its first prices, or other ones: for who shows some. Nothing else may begin anew by it.
  virtual void OnPrices() {}
  // Lets the player see something to its end, unless they are seeing something else. Whatever it ends with,
  // and whatever the server has said meanwhile, they then see how things stand.
  void Play(engine::Task<> task);
  bool IsPlaying() const { return _isPlaying; }
  // What the player takes next is theirs already: until it was played to its end, or the window closes, no
  // question to the server shields it.
  void HandOver();
  engine::Task<> Leave();  // closes the window, and ends what it plays
  // Sells a product of the event, and waits until the event knows of it. Where that takes too long the player
  // is told, and the window closes. False in all other cases.
  // The statistics know it by the names of where it is sold: those of this window, unless said.
  engine::Task<bool> Buy(std::string productId, std::string source = "", std::string window = "");
  // For what only the state tells.
  engine::Task<> BuyOnly(std::string productId, std::string source = "", std::string window = "") {
    co_await Buy(std::move(productId), std::move(source), std::move(window));
  }
  bool IsBuying() const { return _isBuying; }
  bool HasFailed() const { return _hasFailed; }  // something that the player wanted to do
  // Nothing can be pressed but the way out. What takes long shows so.
  void Shield(bool isShielded);
  virtual bool ShowsWaiting() const { return false; }  // by itself, as a wheel that turns
  void ShieldAnew() {                                  // when that has changed, or a wait is over
    Shield(false);
    ShieldWhileBusy();
  }
  void OnClosed() override;
  // What the statistics hear of "open", "close" and "buy:PRODUCT": also which event it was, and from where
  // its window was opened.
  virtual framework::JsonObject RecordOf(const std::string& action) const;

 private:
  void ShieldWhileBusy() { Shield(!_isHandingOver && (_isBuying || _event->IsBusy())); }
  void OnFailure();
  engine::Task<> ShowRing();
  engine::Task<> PlayToEnd(engine::Task<> task);
  void ShowState();

  engine::Ref<TimedEvent> _event;
  engine::Connections _connections;
  engine::Ref<engine::SceneObject> _waiting, _loading;
  engine::TaskHandle _ring;
  std::string _eventName, _openedFrom;
  bool _isBuying = false, _hasFailed = false, _isPlaying = false, _isHandingOver = false;
};

// The window of an event. It closes when the event is over, and never shows one that doesn't run.
//
//   class DiscountEventWindow : public EventWindow<ui::WindowType::DiscountEventWindow,
//   EventOf<DiscountEventConfig>> {
//     void Update(const DiscountEventConfig& now) override { ... }   // with each new state
template <ui::WindowType windowType, class Event>
class EventWindow : public BaseEventWindow {
 public:
  static constexpr ui::WindowType type = windowType;
  static Event& TheEvent() { return app::PresenterOf<Event>(); }
  static std::string Path() { return TheEvent().PathOf(TheEvent().names.window); }
  static void Open(std::function<void()> onClose = nullptr) {
    const auto info = std::make_shared<ui::BaseWindowInfo>(windowType);
    info->onClose = std::move(onClose);
    Show(info);
  }

  ui::WindowType GetWindowType() const override { return windowType; }
  void OpenWindow(ui::WindowInfo info) override {
    BaseWindow::OpenWindow(std::move(info));
    OnOpen();
    Follow(TheEvent());
  }
  DESCRIBE(EventWindow, (BaseEventWindow))

 protected:
  const typename Event::Record& Now() const { return TheEvent().Now(); }
  virtual void OnOpen() {}  // before the first state
  virtual void Update(const typename Event::Record& now) = 0;
  void OnState() override { Update(Now()); }
};

}  // namespace events

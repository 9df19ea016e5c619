#pragma once

#include <concepts>
#include <utility>

#include "BaseWindow.h"
#include "WindowClasses.h"
#include "engine/Answer.h"

namespace ui {

struct Nothing {};

// A window of one type, which is opened with one record:
//
//   struct Gift { int64_t coins = 0; };
//
//   class GiftWindow : public WindowOf<WindowType::GiftWindow, Gift> {
//    public:
//     engine::Ref<engine::TextMesh> coins;
//     DESCRIBE(GiftWindow, (WindowOf), coins)
//
//    protected:
//     void Fill(const Gift& gift) override {
//       coins->SetText(ui::Number(gift.coins));
//     }
//   };
//
//   GiftWindow::Show({500});
//   co_await GiftWindow::ShowAsync({500});  // until the player has closed it
//
// Who mustn't know the window's class opens it as WindowOf<WindowType::GiftWindow, Gift>::Show.
//
// Windows of several types that are alike share a base.
template <WindowType windowType, class Record = Nothing, std::derived_from<BaseWindow> Base = BaseWindow>
class WindowOf : public Base {
 public:
  static constexpr WindowType type = windowType;

  struct Info : BaseWindowInfo {
    explicit Info(Record record) : BaseWindowInfo(windowType), record(std::move(record)) {}
    Record record;
  };
  static void Show(Record record = {}, std::function<void()> onClose = nullptr) {
    const auto info = std::make_shared<Info>(std::move(record));
    info->onClose = std::move(onClose);
    BaseWindow::Show(info);
  }
  static engine::Task<> ShowAsync(Record record = {}) {
    const engine::Answer answer;
    Show(std::move(record), answer.Success());
    co_await answer;
  }

  WindowType GetWindowType() const override { return windowType; }
  void OpenWindow(WindowInfo info) override {
    Base::OpenWindow(std::move(info));
    Fill(Opened());
  }
  DESCRIBE(WindowOf, (Base))

 protected:
  // What the window was opened with.
  const Record& Opened() const { return dynamic_cast<const Info&>(*this->GetInfo()).record; }
  // Shows it, each time the window opens.
  virtual void Fill(const Record& /*record*/) {}
};

}  // namespace ui

#pragma once

#include "ui/windows/WindowOf.h"

namespace ui {

struct AskNotificationsWindowInfo {
  std::function<void()> onOk, onDeny;
};

// Asks whether the game may send notifications, before the system does.
class AskNotificationsWindow
    : public WindowOf<WindowType::AskNotificationWindow, AskNotificationsWindowInfo> {
 public:
  void UICallbackOk() { Answer(Opened().onOk); }
  void UICallbackDeny() { Answer(Opened().onDeny); }
  bool TryClose() override;
  DESCRIBE(AskNotificationsWindow, (WindowOf), UICallbackOk, UICallbackDeny)

 private:
  void Answer(const std::function<void()>& answer);
};

}  // namespace ui

#include "AskNotificationsWindow.h"

#include "engine/World.h"

namespace ui {

REGISTER_WINDOW(AskNotificationsWindow, AskNotificationsWindow::Show())

void AskNotificationsWindow::Answer(const std::function<void()>& answer) {
  GetWorld().Guard([&] { engine::Fire(answer); });
  Close();
}

// Whoever turns away doesn't want them now.
bool AskNotificationsWindow::TryClose() {
  UICallbackDeny();
  return true;
}

}  // namespace ui

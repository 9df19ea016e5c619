#include "ILobbyItemsController.h"

#include "ui/windows/WindowManager.h"

namespace lobby {

void ILobbyItemsController::PlayUnlockAnimation() {
  ui::WindowManager& windows = ui::WindowManager::Current();
  _lastWindowClosed.Drop();
  if (windows.IsAnyWindowOpened())
    _lastWindowClosed = windows.OnLastWindowClose.Connect([this] { PlayUnlockAnimation(); });
  else
    for (const auto& item : Items()) item->PlayUnlockAnimation();
}

}  // namespace lobby

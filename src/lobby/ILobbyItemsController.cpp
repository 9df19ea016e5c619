/*
 * What all layouts of a lobby share: passing downloads, hints and unlocking on to each tile that
 * Items() returns at that moment.
 */
#include "ILobbyItemsController.h"

#include "ui/windows/WindowManager.h"

namespace lobby {

void ILobbyItemsController::FollowDownloads() {
  _progressManager = std::make_shared<LobbyProgressManager>();
  const auto update = [this] {
    for (const auto& item : Items()) item->UpdateItem();
  };
  _downloads += _progressManager->BundleLoadStart.Connect(update);
  _downloads += _progressManager->BundleLoadComplete.Connect(update);
}

void ILobbyItemsController::HideHints() const {
  for (const auto& item : Items()) item->HideHint();
}

void ILobbyItemsController::PlayUnlockAnimation() {
  ui::WindowManager& windows = ui::WindowManager::Current();
  // Ends an earlier wait, so that two calls under one window don't play twice. When the last
  // window closes, the method runs again and checks anew.
  _lastWindowClosed.Drop();
  if (windows.IsAnyWindowOpened())
    _lastWindowClosed = windows.OnLastWindowClose.Connect([this] { PlayUnlockAnimation(); });
  else
    for (const auto& item : Items()) item->PlayUnlockAnimation();
}

}  // namespace lobby

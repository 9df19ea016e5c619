/*
 * Offers to start the game anew: Fill shows the reason, and ResetGame resets, tells the caller and
 * closes.
 */
#include "ResetGameWindow.h"

#include "app/services/GlobalComponents.h"
#include "engine/World.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/device/Platform.h"

namespace ui {

REGISTER_WINDOW(ResetGameWindow, WindowService::ShowResetWindow("reset_message", ""))

void ResetGameWindow::Fill(const ResetGameWindowInfo& info) {
  framework::TrackGameEvent::LogShowScreen("ResetGame");
  if (!messageLabel) return;
  // Players get the translated message even if there is debug text.
  const bool isForTesters = framework::Platform::IsDebug() && !info.debugInfo.empty();
  messageLabel->SetKey(isForTesters ? "" : info.messageKey);
  if (isForTesters) messageLabel->ShowText(info.debugInfo);
}

void ResetGameWindow::ResetGame() {
  // Copied first, so that it outlives whatever the reset does to the request.
  const auto onReset = Opened().onReset;
  app::GlobalComponents::ResetGame();
  engine::Fire(onReset);
  Close();
}

// On top it lies in a layer of its own instead of the one for ordinary windows.
void ResetGameWindow::ToLight() { Owner().SetLayerOfTree(GetWorld().Layer("InternetSign")); }

}  // namespace ui

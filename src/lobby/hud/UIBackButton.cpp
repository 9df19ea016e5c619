/*
 * Hands the loading of the lobby scene to IDisplayFeatures::Leave as a callback; a busy tutorial
 * turns the press into a mere warning.
 */
#include "UIBackButton.h"

#include "IDisplayFeatures.h"
#include "framework/log/Log.h"

namespace lobby {

REGISTER(UIBackButton)

void UIBackButton::TryGoToLobby() {
  if (ui->IsTutorialBusy()) return framework::Log::Warning("Tuttorial exit");
  IDisplayFeatures::Leave([loader = Owner().Get<SceneLoader>()] {
    if (loader && !loader->IsLoading()) loader->StartLoadScene();
  });
}

}  // namespace lobby

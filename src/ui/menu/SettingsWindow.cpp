#include "SettingsWindow.h"

#include "NetworksForTrial.h"
#include "UIMenuController.h"
#include "engine/World.h"

namespace ui {

using namespace engine;

// The scene's own menu opens it, or one that is there for the trial only.
static void ShowForTrial() {
  SceneObject& scene = World::Current().scenes.Active();
  Ref<UIMenuController> menu = scene.Find<UIMenuController>();
  if (!menu) menu = &scene.AddChild("Menu").Add<UIMenuController>();
  SettingsWindow::Show({menu, true, false, &NetworksForTrial::Current()});
}
REGISTER_WINDOW(SettingsWindow, ShowForTrial())

void SettingsWindow::Fill(const SettingsWindowInfo& info) {
  if (!info.options) return CloseAtOnce();  // the menu has gone with its scene
  commonView->Open(info.options, info.isLobby, [this] { Close(); });
  lobbyView->SetActive(info.isLobby);
  slotView->SetActive(info.isSlot);
  UpdateSocialsPanel();
  if (info.socialNetworkManager)
    _networkStateChange = info.socialNetworkManager->OnStateChange.Connect([this] { UpdateSocialsPanel(); });
}

void SettingsWindow::UpdateSocialsPanel() {
  commonView->UpdateSocialsPanel(Opened().socialNetworkManager);
  parts->Reposition();
}

}  // namespace ui

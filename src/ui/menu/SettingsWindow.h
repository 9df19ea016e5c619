#pragma once

#include "SettingsWindowView.h"
#include "ui/StackedParts.h"
#include "ui/windows/WindowOf.h"

namespace ui {

struct SettingsWindowInfo {
  engine::Ref<IMenuOperations> options;
  bool isLobby = false, isSlot = false;                          // where the player is
  engine::Ref<app::ISocialNetworkManager> socialNetworkManager;  // none in a build without networks
};

// What the menu's button opens: sound, help, the player's account and networks.
class SettingsWindow : public WindowOf<WindowType::SettingsWindow, SettingsWindowInfo> {
 public:
  engine::Ref<engine::SceneObject> lobbyView, slotView;  // each is shown only there
  engine::Ref<SettingsWindowView> commonView;
  engine::Ref<StackedParts> parts;
  DESCRIBE(SettingsWindow, (WindowOf), lobbyView, slotView, commonView, parts)

 protected:
  void Fill(const SettingsWindowInfo& info) override;
  void OnClosed() override { _networkStateChange.Drop(); }

 private:
  void UpdateSocialsPanel();

  engine::Connection _networkStateChange;
};

}  // namespace ui

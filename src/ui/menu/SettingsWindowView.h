/*
 * Binds the buttons of the settings to the menu's operations. Open has to come before any press,
 * because the handlers use the stored operations without a check. FunPage, ShowPayTable,
 * OpenEmailWindow and OpenPromocode can also close the window through the callback given to Open.
 */
#pragma once

#include <functional>

#include "OptionsWindowFunPageNewsMarker.h"
#include "SettingsWindowSocialPanel.h"

namespace ui {

// The buttons of the settings. Each hands over to the menu; those that the player has no use for are hidden.
class SettingsWindowView : public engine::Component {
 public:
  // The callback is kept for later presses, so what it captures has to live as long as they can
  // come.
  void Open(engine::Ref<IMenuOperations> operations, bool isLobby, std::function<void()> close);
  // No manager means that the panel is hidden.
  void UpdateSocialsPanel(engine::Ref<app::ISocialNetworkManager> manager);

  void ShowGameIdWindow() { _operations->ShowGameIdWindow(); }
  void RateUs() { _operations->RateUs(); }
  void FunPage();
  void Support() { _operations->Support(); }
  void ShowLoginToSocialWindow();
  void ToVkGames() { _operations->ToVkGames(); }
  void ShowPayTable();
  void ShowPrivacyPolicy() { _operations->ShowPrivacyPolicy(); }
  void CopyIdToClipboard();
  void DeleteUser() { _operations->ShowDeleteUserWindow(); }
  void OpenEmailWindow();
  void OpenPromocode();

  engine::Ref<engine::TextMesh> userIdLabel;
  engine::Ref<OptionsWindowFunPageNewsMarker> funPageNewsMarker;
  // Each of these may be unset, and Open then skips it.
  engine::Ref<engine::SceneObject> deleteUserButton, copyIdBtn, gameIdButton, emailButton, promocodeButton;
  engine::Ref<SettingsWindowSocialPanel> settingsWindowSocialPanel;
  engine::Ref<engine::Grid> layout;
  DESCRIBE(SettingsWindowView, (Component), userIdLabel, funPageNewsMarker, deleteUserButton, copyIdBtn,
           gameIdButton, emailButton, promocodeButton, settingsWindowSocialPanel, layout, ShowGameIdWindow,
           RateUs, FunPage, Support, ShowLoginToSocialWindow, ToVkGames, ShowPayTable, ShowPrivacyPolicy,
           CopyIdToClipboard, DeleteUser, OpenEmailWindow, OpenPromocode)

 private:
  engine::Ref<IMenuOperations> _operations;
  engine::Ref<app::ISocialNetworkManager> _networks;
  // Kept because the social panel is renewed later without being told the place again.
  bool _isLobby = false;
  std::function<void()> _close;
};

}  // namespace ui

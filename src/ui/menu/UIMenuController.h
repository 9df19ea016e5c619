#pragma once

#include "IMenuOperations.h"
#include "UIMenuNewsMarkerController.h"

namespace ui {

// The menu of the lobby and of the slots: opens the settings and does what their buttons ask for.
class UIMenuController : public engine::Component, public IMenuOperations {
 public:
  engine::Ref<UIMenuNewsMarkerController> newsMarkerController;  // may be none
  bool isLobby = false, isSlot = false;                          // where it stands

  void SwitchMenu();

  void RateUs() override;
  void Support() override;
  int FunPageNewsCount() const override;
  void FunPage() override;
  void ToVkGames() override;
  void ShowPrivacyPolicy() override;
  void ShowPayTable() override;
  void LogOutFromSocialNetwork(app::SocialNetworkNames network) override;
  void ShowDeleteUserWindow() override;
  bool CanShowGameId() const override;
  bool CanShowEmail() const override;
  bool CanShowPromocode() const override;
  void ShowGameIdWindow() override;
  bool OpenEmailWindow() override;
  bool OpenPromocodeWindow() override;

  void OnStart() override;
  DESCRIBE(UIMenuController, (Component), newsMarkerController, isLobby, isSlot, SwitchMenu, RateUs, Support,
           FunPage, ShowPrivacyPolicy, ShowPayTable, ShowDeleteUserWindow, ShowGameIdWindow)

 private:
  engine::Task<> FollowPlayer();
  engine::Task<> ShowOwnGameId();

  engine::Connection _networkStateChange;
  engine::TaskHandle _gameIdRequest;
};

}  // namespace ui

#pragma once

#include "IMenuOperations.h"
#include "SocialNetworkObjects.h"
#include "app/accounts/ISocialNetworkManager.h"
#include "engine/touch/Grid.h"
#include "ui/WebPicture.h"

namespace ui {

// Leads into any network that the player can still connect, and shows which ones these are.
class LoginButton : public engine::Component {
 public:
  void Setup(const std::set<app::SocialNetworkNames>& availableNetworks);  // hides itself without any

  std::vector<SocialNetworkObjectsGroup> socialNetworkObjects;
  engine::Ref<engine::Grid> layout;
  DESCRIBE(LoginButton, (Component), socialNetworkObjects, layout)
};

// Shows who the player is in a network, and leads out of it.
class LogoutButton : public engine::Component {
 public:
  void SetupView(const app::ISocialNetworkManager& networks, engine::Ref<IMenuOperations> menuOperations);
  void LogOut();

  app::SocialNetworkNames network = app::SocialNetworkNames::FB;
  engine::Ref<WebPicture> avatarImage;
  DESCRIBE(LogoutButton, (Component), network, avatarImage, LogOut)

 private:
  engine::Ref<IMenuOperations> _menuOperations;
};

// The player's networks in the settings.
class SettingsWindowSocialPanel : public engine::Component {
 public:
  void Setup(const app::ISocialNetworkManager& networks, engine::Ref<IMenuOperations> menuOperations);

  engine::Ref<engine::SceneObject> invitation;  // to log in
  engine::Ref<LoginButton> universalLogInButton;
  std::vector<engine::Ref<LogoutButton>> logOutButtons;
  engine::Ref<engine::Grid> layout;
  DESCRIBE(SettingsWindowSocialPanel, (Component), invitation, universalLogInButton, logOutButtons, layout)
};

}  // namespace ui

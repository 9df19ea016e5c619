/*
 * Setup gives the networks open to log-in to one shared button, and each log-out button looks up
 * its own network. Buttons with nothing to offer hide themselves, so the panel's grid is
 * repositioned last. A press on a log-out button goes to the menu operations kept from Setup.
 */
#include "SettingsWindowSocialPanel.h"

namespace ui {

REGISTER(LoginButton)
REGISTER(LogoutButton)
REGISTER(SettingsWindowSocialPanel)

void LoginButton::Setup(const std::set<app::SocialNetworkNames>& availableNetworks) {
  ShowOnly(availableNetworks, socialNetworkObjects);
  if (layout) {
    layout->Reposition();
    // One network gives 1.55 and two give 1. An empty set gives 1 too, but the button is then
    // hidden below.
    layout->Owner().transform.SetScale(availableNetworks.size() == 1 ? 1.55f : 1);  // it has all the room
  }
  Owner().SetActive(!availableNetworks.empty());
}

void LogoutButton::SetupView(const app::ISocialNetworkManager& networks,
                             engine::Ref<IMenuOperations> menuOperations) {
  _menuOperations = std::move(menuOperations);
  // A network that is connected but cannot be left has no data here either, so its button is
  // hidden.
  const auto data =
      networks.IsLogOutAvailable(network) ? networks.GetSocialNetworkData(network) : std::nullopt;
  Owner().SetActive(data.has_value());
  if (data) avatarImage->SetAddress(data->photoURL);
}

void LogoutButton::LogOut() {
  if (_menuOperations) _menuOperations->LogOutFromSocialNetwork(network);
}

void SettingsWindowSocialPanel::Setup(const app::ISocialNetworkManager& networks,
                                      engine::Ref<IMenuOperations> menuOperations) {
  universalLogInButton->Setup(networks.AllowedToLogIn());
  if (invitation) invitation->SetActive(!networks.AllowedToLogIn().empty());
  for (const auto& button : logOutButtons) button->SetupView(networks, menuOperations);
  if (layout) layout->Reposition();
}

}  // namespace ui

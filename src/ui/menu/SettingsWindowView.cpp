/*
 * Open stores the menu's operations, the place and a way to close, then shows the buttons that
 * suit the player and the device. UpdateSocialsPanel relies on what Open stored, so it has to come
 * later, and it can be repeated when the networks change. The handlers pass a press on to the
 * menu, and some of them close the window as well.
 */
#include "SettingsWindowView.h"

#include "app/player/ClientInfo.h"
#include "engine/platform/Device.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/texts/CopyText.h"

namespace ui {

using namespace engine;

REGISTER(SettingsWindowView)

static std::string UserId() {
  // The id is empty while there is no client service or no user.
  const auto* client = app::ServiceProvider::clientInfo.Find();
  return client && client->User() ? client->User()->UserId() : "";
}

void SettingsWindowView::Open(Ref<IMenuOperations> operations, bool isLobby, std::function<void()> close) {
  _operations = std::move(operations);
  _isLobby = isLobby;
  _close = std::move(close);
  Owner().SetActive(true);

  const auto show = [](const Ref<SceneObject>& button, bool visible) {
    if (button) button->SetActive(visible);
  };
  funPageNewsMarker->ShowMarker(_operations->FunPageNewsCount());
  show(deleteUserButton, Device::Facts().platform == Platform::IPhone);
  show(copyIdBtn, Device::Facts().platform != Platform::Web);
  show(gameIdButton, _operations->CanShowGameId());
  show(emailButton, _operations->CanShowEmail());
  show(promocodeButton, _operations->CanShowPromocode());
  if (layout) layout->Reposition();
}

void SettingsWindowView::UpdateSocialsPanel(Ref<app::ISocialNetworkManager> manager) {
  _networks = std::move(manager);
  if (userIdLabel) userIdLabel->SetText("USER ID: " + UserId());  // a log-in may bring another player
  // Setup needs a manager, so it is called only when this has found one.
  const bool isVisible = _isLobby && _networks && _networks->CanManuallyLogIn();
  settingsWindowSocialPanel->Owner().SetActive(isVisible);
  if (isVisible) settingsWindowSocialPanel->Setup(*_networks, _operations);
}

// News opens in a window of its own, the page outside of the game.
void SettingsWindowView::FunPage() {
  if (_operations->FunPageNewsCount() > 0) _close();
  _operations->FunPage();
}

void SettingsWindowView::ShowLoginToSocialWindow() { ConnectSocNetworkWindow::Show({_networks, nullptr}); }

void SettingsWindowView::ShowPayTable() {
  _close();
  _operations->ShowPayTable();
}

void SettingsWindowView::OpenEmailWindow() {
  // The menu is asked first, so a refusal leaves the settings open.
  if (_operations->OpenEmailWindow()) _close();
}
void SettingsWindowView::OpenPromocode() {
  if (_operations->OpenPromocodeWindow()) _close();
}

void SettingsWindowView::CopyIdToClipboard() {
  // A second press stops the task of the first, so that two of them do not work on one label.
  StopTasks();
  Run(CopyText(userIdLabel, UserId(), "USER ID: " + UserId()));
}

}  // namespace ui

/*
 * Turns the state of the network into a warning icon and a reset window. Follow waits for the
 * services, then each change leads to OnNetworkStateChanged, which asks the provider for its
 * current state. What was last asked of the window is kept in _isResetWindowShown, so states that
 * follow one another with the same answer neither open it again nor close it twice.
 */
#include "InternetStateController.h"

#include <algorithm>

#include "app/services/GameConstants.h"
#include "app/services/ServiceProvider.h"
#include "ui/windows/WindowManager.h"
#include "ui/windows/WindowService.h"

namespace ui {

REGISTER(InternetStateController)

using app::InternetState;

engine::Task<> InternetStateController::Follow() {
  if (std::ranges::count(app::GameConstants::InitialSceneNames, Owner().Scene()->name)) co_return;
  co_await app::ServiceProvider::WaitForInitialization();
  app::NetworkStateProvider& network = *app::ServiceProvider::networkStateProvider;
  _stateChanged = network.OnStateChanged.Connect([&](InternetState) { OnNetworkStateChanged(network); });
  // The state may have changed before anyone listened, so it is looked at once without an event.
  OnNetworkStateChanged(network);
}

void InternetStateController::OnNetworkStateChanged(app::NetworkStateProvider& network) {
  const InternetState state = network.CurrentState();
  // Icon and window stay as the state before left them.
  if (state == InternetState::PossibleBadInternet) return;  // until more is known
  warningIcon->SetActive(std::ranges::count(showIconWhen, state));
  const bool isDown = std::ranges::count(resetWhen, state);
  if (isDown != _isResetWindowShown) ShowResetWindow(isDown, isDown ? network.DumpCurrentState() : "");
}

void InternetStateController::ShowResetWindow(bool isShown, const std::string& debugInfo) {
  _isResetWindowShown = isShown;
  if (isShown) return WindowService::ShowResetWindow("error_bad_internet", debugInfo);
  WindowManager& windows = WindowManager::Current();
  windows.CancelWindow(WindowType::ResetGameWindow);
  if (windows.IsWindowOpened(WindowType::ResetGameWindow))
    windows.GetWindow(WindowType::ResetGameWindow)->Close();
}

}  // namespace ui

#include "LobbyPromoController.h"

#include <algorithm>

#include "app/player/User.h"
#include "app/rewards/DeepLinkReward.h"
#include "app/services/Game.h"
#include "app/services/GameConstants.h"
#include "engine/World.h"
#include "loading/BaseSceneLoader.h"
#include "loading/LobbyLoader.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace lobby {

REGISTER(LobbyPromoController)
REGISTER(LobbyLoadSceneListener)

struct ShownInRun {
  bool loginPromo = false, deepLink = false;
};
static const engine::PerWorld<ShownInRun> shown;

void LobbyPromoController::ProcessLobbyLoad() {
  if (BaseSceneLoader::IsPrevSceneLoading()) ShowLoginPromo();
  ProcessDeepLinkOnce();
}

void LobbyPromoController::ShowLoginPromo() {
  if (!std::exchange(shown->loginPromo, true)) app::User::GetPromos("login", "");
}

void LobbyPromoController::ProcessDeepLinkOnce() {
  if (!app::User::IsInintialized() || LobbyLoader::IsNewUser()) return;
  if (!std::exchange(shown->deepLink, true)) app::DeepLinkReward::Process();
}

void LobbyLoadSceneListener::OnEnable() {
  _sceneLoadBegin = app::Game::OnSceneLoadBegin().Connect([this](const auto& name) { OnSceneLoad(name); });
}

void LobbyLoadSceneListener::OnSceneLoad(const std::string& sceneName) {
  const engine::SceneObject& scene = *Owner().Scene();
  if (const auto machine = scene.Find<slot_machine::SlotMachineDriver>()) machine->OnCloseSlot();
  if (std::ranges::count(app::GameConstants::LobbySceneNames, sceneName))
    app::User::GetPromos("exit_to_lobby", scene.name);
}

}  // namespace lobby

#include "LobbyPromoController.h"

#include <algorithm>

#include "ILobbyItemsController.h"
#include "app/player/User.h"
#include "app/rewards/DeepLinkReward.h"
#include "app/services/Game.h"
#include "app/services/GameConstants.h"
#include "engine/World.h"
#include "hud/MainUI.h"
#include "loading/BaseSceneLoader.h"
#include "loading/LobbyLoader.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace lobby {

REGISTER(LobbyPromoController)
REGISTER(LobbyLoadSceneListener)

namespace {

struct ShownInRun {
  bool loginPromo = false, deepLink = false;
};

}  // namespace

static const engine::PerWorld<ShownInRun> shown;

engine::Ref<TutorialElement> LobbyPromoController::Tutorial() const {
  const auto display = Owner().Scene()->Find<MainUI>();
  return display ? display->tutorialElement : nullptr;
}

bool LobbyPromoController::IsTutorialComplete() const {
  const auto tutorial = Tutorial();
  return !tutorial || (tutorial->IsReady() && !tutorial->InProgress());
}

void LobbyPromoController::ProcessLobbyLoad() {
  if (const auto tutorial = Tutorial(); tutorial && tutorial->CanStartTutorial()) {
    tutorial->StartTutorial();
    if (LobbyLoader::IsNewUser()) Run(HoldSlots());
  } else if (BaseSceneLoader::IsPrevSceneLoading()) {
    ShowLoginPromo();
  }
  ProcessDeepLinkOnce();
}

// The tutorial points to a slot, which must stay where it is until the player has spun.
engine::Task<> LobbyPromoController::HoldSlots() {
  const auto slots = Owner().Scene()->Find<ILobbyItemsController>();
  slots->EnableScrolling(false);
  co_await engine::Until([] { return !LobbyLoader::IsNewUser(); });
  slots->EnableScrolling(true);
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

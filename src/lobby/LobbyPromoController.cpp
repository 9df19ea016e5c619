/*
 * Settles what a player meets when the lobby opens and on the way back to it from a slot.
 * ProcessLobbyLoad starts the tutorial if one can start, then runs MakeOffers, which waits until
 * no tutorial is busy before it asks for login promos and processes the deep link. The flags in
 * shown belong to a world, so both happen at most once in it, however often the lobby opens. The
 * listener hears when a scene's load begins and asks for promos of another kind.
 */
#include "LobbyPromoController.h"

#include <algorithm>

#include "ILobbyItemsController.h"
#include "app/player/User.h"
#include "app/rewards/DeepLinkReward.h"
#include "app/services/Game.h"
#include "app/services/GameConstants.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "hud/MainUI.h"
#include "loading/BaseSceneLoader.h"
#include "loading/LobbyLoader.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "tutorial/TutorialSystem.h"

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
  // A tutorial that isn't ready yet counts as unfinished; with none at all, an idle TutorialSystem
  // is enough.
  return !TutorialSystem::IsBusy() && (!tutorial || (tutorial->IsReady() && !tutorial->InProgress()));
}

void LobbyPromoController::ProcessLobbyLoad() {
  const auto tutorial = Tutorial();
  // Asked before StartTutorial, since a tutorial that has begun may no longer say that it can
  // start.
  const bool isTaught = tutorial && tutorial->CanStartTutorial();
  if (isTaught) {
    tutorial->StartTutorial();
    if (LobbyLoader::IsNewUser()) Run(HoldSlots());
  }
  Run(MakeOffers(!isTaught && BaseSceneLoader::IsPrevSceneLoading()));
}

engine::Task<> LobbyPromoController::MakeOffers(bool withPromo) {
  co_await engine::NextFrame();  // the loading scene is only just going
  co_await engine::Until([] { return !TutorialSystem::IsBusy(); });
  if (withPromo) ShowLoginPromo();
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
  // Leaves before the flag is set, so the link is kept for a later lobby of the same run.
  if (!app::User::IsInintialized() || LobbyLoader::IsNewUser()) return;
  if (!std::exchange(shown->deepLink, true)) app::DeepLinkReward::Process();
}

void LobbyLoadSceneListener::OnEnable() {
  _sceneLoadBegin = app::Game::OnSceneLoadBegin().Connect([this](const auto& name) { OnSceneLoad(name); });
}

// What a quest at the canal has brought comes before any offer.
static bool BringsFinds(const slot_machine::SlotMachineDriver& machine) {
  const auto quest = machine.CurrentQuest();
  return app::CurrentProject() == app::ProjectType::DuskwaterSlots && quest && quest->IsFinished();
}

void LobbyLoadSceneListener::OnSceneLoad(const std::string& sceneName) {
  const engine::SceneObject& scene = *Owner().Scene();
  const auto machine = scene.Find<slot_machine::SlotMachineDriver>();
  if (machine) machine->OnCloseSlot();
  // A finished quest holds this promo back in DuskwaterSlots alone; in other projects BringsFinds
  // is false.
  if (std::ranges::count(app::GameConstants::LobbySceneNames, sceneName) &&
      !(machine && BringsFinds(*machine)))
    app::User::GetPromos("exit_to_lobby", scene.name);
}

}  // namespace lobby

/*
 * Decides when tutorials start and stop. The loaders pass the calls on to a TutorialController
 * that Take has found, and until there is one they aren't ready and do nothing. The starters wait
 * for the user before they ask CanStartTutorial, because the answer may depend on the player's
 * data.
 */
#include "TutorialStarters.h"

#include "app/player/User.h"
#include "engine/World.h"
#include "engine/touch/CameraAnchor.h"
#include "framework/bundles/AssetBundleRefForGO.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

using namespace engine;

REGISTER(TutorialElementZeroExpAndScene)
REGISTER(TutorialLoaderX)
REGISTER(TutorialLoader)
REGISTER(TutorialStarter)
REGISTER(TutorialStartStopper)
REGISTER(TutorialUIItemController)
REGISTER(LobbyTutorialCameraAnchor)

bool TutorialElementZeroExpAndScene::CanStartTutorial() const {
  const auto* player = app::User::IsInintialized() ? app::User::UserData() : nullptr;
  // With "Lobby" and currentSceneNameEqual false, the lobby gives true == false and is refused,
  // while another scene gives false == false and is accepted.
  return player && player->exp == 0 && (Owner().Scene()->name == currentSceneName) == currentSceneNameEqual;
}

void TutorialLoaderX::OnCreate() {
  if (tutorialPrefab) Take(tutorialPrefab->Clone(Owner()));
}
void TutorialLoaderX::StartTutorial() {
  if (!_instance) return;
  TutorialElement::StartTutorial();
  _instance->StartTutorial();
}
void TutorialLoaderX::StopTutorial() {
  if (!_instance) return;
  // The reverse of the start: the loaded steps end before the element that stands for them.
  _instance->StopTutorial();
  TutorialElement::StopTutorial();
}

void TutorialLoader::OnTutorialLoaded() {
  Take(*Owner().Get<framework::AssetBundleRefForGO>()->Instance());
  if (startTutorialAfterLoad) TryStartTutor();
}
void TutorialLoader::TryStartTutor() {
  if (CanStartTutorial()) StartTutorial();
}

Task<> TutorialStarter::Begin() {
  co_await app::User::WaitForInitialization();
  co_await Until([] { return ui::WindowManager::Current().CanOpenWindows(); });
  // A starter without a tutorial passes and ends quietly. One whose loader never gets an instance
  // goes on waiting.
  co_await Until([this] { return !tutorial || tutorial->IsReady(); });
  if (tutorial && tutorial->CanStartTutorial()) tutorial->StartTutorial();
}

Task<> TutorialStartStopper::Begin() {
  co_await app::User::WaitForInitialization();
  _isReady = true;
  // An OnEnable that came before the user was known has returned without effect, so its work is
  // done now.
  OnEnable();
}
void TutorialStartStopper::OnEnable() {
  if (!_isReady || !tutorial) return;
  if (tutorial->CanStartTutorial())
    tutorial->StartTutorial();
  else
    tutorial->StopTutorial();
}

void LobbyTutorialCameraAnchor::OnStart() {
  for (const auto& camera : GetWorld().Root().FindAll<Camera>())
    if (camera->Owner().name == cameraName) {
      const auto anchor = Owner().Get<CameraAnchor>();
      anchor->camera = camera;
      // The first camera of that name is taken; if there is none, the anchor stays as it was.
      return anchor->Refresh();
    }
}

}  // namespace lobby

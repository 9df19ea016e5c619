/*
 * Takes the player to an event's scene, prepares it, reveals it and leads them out when the event
 * ends. OpenEventScene asks to leave the present place and then loads the scene. There,
 * OpenDisplay waits for the services and remembers the player, ShowSceneContent uncovers the scene
 * and unlocks the screen, and Leave relies on the remembered player.
 */
#include "EventScene.h"

#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "lobby/loading/SceneLoader.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace events {

using engine::Task;

static void LoadSceneOf(const TimedEvent& event) {
  static constexpr auto name = "EventScene";
  static constexpr double patience = 10;
  engine::SceneObject& scene = engine::World::Current().scenes.Active();
  if (engine::SceneObject* const earlier = scene.FindChild(name)) {  // that couldn't load it
    // A second press while the scene is loading changes nothing; a loader that has stopped is
    // replaced by a new one.
    if (earlier->Get<lobby::SceneLoader>()->IsLoading()) return;
    earlier->Destroy();
  }
  lobby::SceneLoader& loader = scene.AddChild(name).Add<lobby::SceneLoader>();
  loader.patience = patience;
  loader.sceneName = event.Running()->name;
  loader.bundleName = event.BundleName();
  loader.createScreenshotBeforeLoadScene = true;
  loader.StartLoadScene();
}

// It may end while the player still thinks about leaving their slot.
void OpenEventScene(TimedEvent& event) {
  // Holds a Ref and checks it, as the event may be gone by the time this is called.
  lobby::IDisplayFeatures::Leave([event = engine::Ref<TimedEvent>(&event)] {
    if (event && event->Running()) LoadSceneOf(*event);
  });
}

Task<> EventSceneController::OpenDisplay() {
  co_await app::User::WaitForInitialization();
  // Can be read only after the wait above. Leave compares it to notice a change of player.
  _player = app::User::UserData()->id;
  co_await app::ServiceProvider::WaitForInitialization();
  co_await framework::AssetBundleSceneManager::WaitForInitialization();
  uIAggregator->SetQuest(nullptr);
  co_await uIAggregator->WaitWhileLoadingCompletes();
  uIAggregator->GetUI().Init(nullptr);
  app::ServiceProvider::userServices->RefreshUserData();
}

Task<> EventSceneController::ShowSceneContent(std::string step, double duration) {
  app::InitializationFunnel::PostBreadcrumbWithSuccessMark(step, Owner().Scene()->name);
  const auto uncover = [this] {
    for (const auto& object : disableWhileLoading) object->SetActive(true);
  };
  const engine::Answer shown;
  // An effect that is already running covers the screen, so the objects can appear at once and it
  // only has to end. Otherwise a new effect is started and given the uncovering to do.
  if (ui::CrossfadeEffect::IsActive()) {
    uncover();
    ui::CrossfadeEffect::EndEffect(duration, shown.Success());
  } else {
    ui::CrossfadeEffect::StartEffect(duration, engine::IfAlive(this, uncover), shown.Success());
  }
  // Input and windows stay blocked until the effect has reported its end.
  co_await shown;
  ui::ScreenLock::Unlock();
  ui::WindowManager::Current().AllowOpenWindows(true);
}

// The server may tell once more that it is over while the player still reads.
Task<> EventSceneController::Leave(std::string title, std::string reason) {
  // The flag is never reset, so the message appears at most once per scene.
  if (std::exchange(_isLeaving, true)) co_return;
  const auto* player = app::User::UserData();
  // Someone else may have signed in meanwhile, or nobody; this end isn't theirs to hear of.
  if (!player || player->id != _player) co_return;
  co_await ui::MessageBox::ShowAsync(
      {std::move(title), std::move(reason), {framework::Locale::GetText("ok")}});
  slot_machine::BackButtonHandler::TryGoToLobby();
}

}  // namespace events

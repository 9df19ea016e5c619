/*
 * Opens slot scenes and remembers, per world, the quest that the coming slot is played for. Both
 * LoadSlotScene methods store the quest before loading starts, so the new scene finds it through
 * CurrentQuest. One loads the scene here, the other leaves that to a loader. In debug builds,
 * EnsureAllQuestsStuffArePreparedAndReady can hold an action back until a tester has chosen a
 * quest.
 */
#include "Game.h"

#include "GameConstants.h"
#include "ServiceProvider.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/device/Platform.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"

namespace app {

using namespace engine;
using framework::Log::Trace;

namespace {

struct ComingSlot {
  Event<const std::string&> sceneLoadBegin;
  // Tells "set up without a quest" from "not set up yet", which a null quest alone can't.
  bool setupCalled = false;
  std::shared_ptr<ISlotXQuest> quest;
  Event<> questNeeded;
};

}  // namespace

static const PerWorld<ComingSlot> coming;

// While the game starts, the lobby is on its way. It would come on top of the slot.
static bool IsStarting() {
  const auto scenes = World::Current().scenes.Loaded();
  return std::ranges::any_of(scenes, [](const SceneObject* scene) {
    return std::ranges::count(GameConstants::InitialSceneNames, scene->name) > 0;
  });
}

// The old scene is there until the frame's end. Without its bundle the new one never begins to load.
static Task<> LoadOnceStarted(std::string sceneName, std::string bundleName) {
  // The names are taken by value because this wait can outlast the call that started it.
  co_await Until([] { return !IsStarting(); });
  Scenes& scenes = World::Current().scenes;
  // Raises the event once loading has begun, so it serves both as the bundle manager's callback
  // and for the direct load below.
  const auto tell = [=](const auto&) { World::Current().Raise(Game::OnSceneLoadBegin(), sceneName); };
  // A built-in scene is loaded directly even if a bundle is named for it.
  if (!bundleName.empty() && !scenes.IsBuiltIn(sceneName)) {
    framework::AssetBundleSceneManager::LoadScene({.bundleName = bundleName, .sceneName = sceneName}, tell);
    co_return;
  }
  Trace("[Game] Load Scene {0}", sceneName);
  tell(scenes.Load(sceneName));
}

void Game::LoadSlotScene(const std::string& sceneName, const std::string& bundleName,
                         std::shared_ptr<ISlotXQuest> quest) {
  SetupQuest(std::move(quest));
  framework::CoroutineHelper::Start(LoadOnceStarted(sceneName, bundleName));
}

void Game::LoadSlotScene(IBaseSceneLoader& loader, std::shared_ptr<ISlotXQuest> quest) {
  SetupQuest(std::move(quest));
  Preferences::SetText(LAST_ATENDED_SLOT_PLAYER_PREFS, loader.SceneName());
  // Saved before the loader starts, so the last slot is remembered even if the game ends while
  // loading.
  Preferences::Save();
  loader.StartLoadScene();
}

Event<const std::string&>& Game::OnSceneLoadBegin() { return coming->sceneLoadBegin; }

const std::shared_ptr<ISlotXQuest>& Game::CurrentQuest() { return coming->quest; }

void Game::SetupQuest(std::shared_ptr<ISlotXQuest> quest) {
  Trace("[Game] SetupQuest {0}", quest ? std::to_string(quest->Id()) : "");
  coming->quest = std::move(quest);
  coming->setupCalled = true;
}

void Game::ResetQuestInfo() {
  Trace("[Game] ResetQuestInfo");
  // Both fields go back together: with setupCalled left true, testers would not be asked for the
  // next slot.
  coming->setupCalled = false;
  coming->quest = nullptr;
}

bool Game::ShouldShowSelectQuestDebugMenu() {
  Trace("[Game] ShouldShowSelectQuestDebugMenu");
  // A quest, or a setup that chose none, makes the question needless.
  return framework::Platform::IsDebug() && !coming->quest && !coming->setupCalled &&
         ServiceProvider::ChooseForProject(false, true, true);
}

static Task<> CallAfterSetup(std::function<void()> action) {
  // SetupQuest with null ends this wait too, so a tester can go on without a quest.
  co_await Until([] { return coming->setupCalled; });
  action();
}

void Game::EnsureAllQuestsStuffArePreparedAndReady(std::function<void()> action) {
  // In the usual case the action runs at once, within this call.
  if (!ShouldShowSelectQuestDebugMenu()) return action();
  // Listeners may call SetupQuest right here; the wait that starts next then finds the flag set.
  World::Current().Raise(coming->questNeeded);
  framework::CoroutineHelper::Start(CallAfterSetup(std::move(action)));
}

Event<>& Game::OnQuestNeeded() { return coming->questNeeded; }

}  // namespace app

/*
 * Takes the player from one scene to the next through a chain of coroutines. StartLoadScene locks
 * the screen and runs Load, which picks the path for a scene in the app or one in a bundle, and
 * may set a time limit beside it. The bundle path initializes, finds and downloads the bundles,
 * gets a function that starts the scene, and waits for that scene. The state goes from Idle
 * through Preparing to LoadingScene, and the time limit and OnDisable undo only what is still
 * Preparing. A failed load ends in Fail, which returns the loader to Idle and unlocks the screen.
 */
#include "BaseSceneLoader.h"

#include <algorithm>

#include "app/connection/NetworkStateProvider.h"
#include "app/services/GameConstants.h"
#include "app/services/Projects.h"
#include "app/services/ServiceProvider.h"
#include "engine/Answer.h"
#include "engine/Finally.h"
#include "engine/UntilOrAfter.h"
#include "framework/bundles/AssetBundlePreloader.h"
#include "framework/bundles/AssetBundlesPreloadBuilder.h"
#include "framework/log/Log.h"
#include "framework/texts/Culture.h"
#include "framework/values/Errors.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

using namespace engine;
using framework::AssetBundleSceneManager;
using framework::Log::Trace;

namespace {

struct SceneChanges {
  std::string prevScene;  // where the last loader stood that has loaded a scene
  int nextLoaderId = 0;
};

}  // namespace

static const PerWorld<SceneChanges> changes;

int BaseSceneLoader::TakeId() { return changes->nextLoaderId++; }

bool BaseSceneLoader::IsPrevSceneLoading() {
  // Only the bundle path records prevScene, so it is empty until the first scene from a bundle is
  // about to load.
  return changes->prevScene.empty() || app::GameConstants::IsLoadingScene(changes->prevScene);
}

void BaseSceneLoader::OnStart() {
  if (loadOnStart) StartLoadScene();
}

void BaseSceneLoader::StartLoadScene() {
  // Both checks come before the state and the lock change, so a refused call leaves a running load
  // as it was.
  if (sceneName.empty()) throw framework::ArgumentError("SceneName is null or empty");
  if (IsLoading()) throw framework::InvalidOperationError("Already started!");
  // The general name is replaced in the fields themselves, so the event and the later steps all
  // see the project's own scene.
  if (sceneName == app::GameConstants::LOBBY) {
    const app::LobbyScene lobby = app::LobbyOf(app::CurrentProject());
    sceneName = lobby.name;
    bundleName = lobby.bundle;
  }
  _state = State::Preparing;
  ui::ScreenLock::Lock();
  Trace("[BaseSceneLoader]#{0} SceneLoadBegin {1}", _loaderId, sceneName);
  GetWorld().Raise(app::Game::OnSceneLoadBegin(), sceneName);
  if (Run(Load()).WasCutShort()) Fail();
}

// The button that has begun the way may go while its scene stays, as in a window that the player closes.
// Where another scene has come meanwhile, it is up to that one what the player may do.
void BaseSceneLoader::OnDisable() {
  StopTasks();
  // In LoadingScene the lock is left alone, because the scene that comes up releases it.
  if (_state == State::Preparing && !GetWorld().IsQuitting()) {
    if (Owner().Scene()->IsDestroyed())
      ui::ScreenLock::Unlock();
    else
      GiveUp();
  }
  _state = State::Idle;
}

Task<> BaseSceneLoader::Load() {
  Trace("[BaseSceneLoader]#{0} LoadScene {1}", _loaderId, sceneName);
  const bool isInApp = bundleName.empty() || GetWorld().scenes.IsBuiltIn(sceneName);
  // The work runs as a task of its own, so StopInTime can stop it while Load goes on, sees the cut
  // and calls Fail.
  const TaskHandle loading = Run(isInApp ? LoadFromApp() : LoadFromBundle());
  if (patience > 0) Run(StopInTime(loading));
  co_await loading;
  if (loading.WasCutShort()) Fail();
}

Task<> BaseSceneLoader::StopInTime(TaskHandle loading) {
  co_await Seconds(patience);
  // The limit covers preparation only. With a patience of 30, a scene that began to load after 20
  // seconds is in LoadingScene by now and is left to finish.
  if (_state == State::Preparing) loading.Stop();
}

void BaseSceneLoader::Fail() {
  // GiveUp comes first because it sets the state to Idle: an OnFailed that calls StartLoadScene
  // again would otherwise meet the "Already started!" error.
  GiveUp();
  OnFailed();
}

void BaseSceneLoader::GiveUp() {
  _state = State::Idle;
  _loadSceneProgress = nullptr;
  ui::ScreenLock::Unlock();
  if (createScreenshotBeforeLoadScene) ui::CrossfadeEffect::EndEffect(0.3);
  ui::WindowManager::Current().AllowOpenWindows(true);
  GetWorld().Raise(OnGivenUp);
}

Task<> BaseSceneLoader::LoadFromApp() {
  co_await NextFrame();
  if (createScreenshotBeforeLoadScene) ui::CrossfadeEffect::BeginEffect();
  co_await NextFrame();
  OnBeforeLoadScene();
  Trace("[BaseSceneLoader]#{0} Load Scene {1}", _loaderId, sceneName);
  co_await WaitFor(GetWorld().scenes.Load(sceneName));
}

// A scene that takes the place of this one ends the wait as well.
Task<> BaseSceneLoader::WaitFor(SceneLoad scene) {
  _state = State::LoadingScene;
  co_await Until([scene] { return scene->isDone; });
  // The error ends the loading task, and Load answers that with Fail.
  if (!scene->error.empty()) throw framework::Error(scene->error);
}

Task<> BaseSceneLoader::LoadFromBundle() {
  OnBeforeInit();
  co_await AssetBundleSceneManager::WaitForInitialization();
  co_await Initialize();
  OnAfterInit();
  const std::string chosen = sceneName;  // the tile may show another slot before all is downloaded
  // No wait lies between the copy above and this call, so the scene name and the bundle name
  // belong to the same choice.
  std::vector<std::string> bundles = FindBundles();
  if (createScreenshotBeforeLoadScene) {
    const Answer captured;
    ui::CrossfadeEffect::BeginEffect(captured.Success());
    co_await captured;
  }
  bundles = co_await Download(std::move(bundles));

  // The answer is a function and not yet a scene. Loading begins only when it is called below,
  // after the hooks have run and prevScene is set.
  const Answer<std::function<SceneLoad()>> loaded;
  // Download never removes the first entry, so the front is still the scene's own bundle; what
  // remains goes along as additional.
  const std::string bundle = bundles.front();
  bundles.erase(bundles.begin());
  AssetBundleSceneManager::LoadSceneEx({.bundleName = bundle,
                                        .sceneName = chosen,
                                        .additive = additive,
                                        .dataLoadingProgressBar = this,
                                        .additionalBundlesToDownload = bundles,
                                        .loadParallel = true,
                                        .onError = loaded.Failure()},
                                       loaded.Success());
  const auto start = co_await loaded;
  if (!start) throw framework::Error("Bundle for scene " + chosen + " is not loaded");
  OnDoneLoadBundles();
  // Recorded before the load starts, as this scene may be gone once the next one is there.
  changes->prevScene = Owner().Scene()->name;
  OnBeforeLoadScene();
  const SceneLoad scene = _loadSceneProgress = (*start)();
  Run(LoadSceneProgressCo());
  co_await WaitFor(scene);
}

// The scene's own bundle comes first. Progress shows only where something has to be downloaded.
std::vector<std::string> BaseSceneLoader::FindBundles() {
  const std::vector<std::string> additional = GetAdditionalBundlesToPreload();
  OnBeginLoadBundles();
  const auto find = [this](const std::string& name) {
    const auto bundle = framework::AssetBundleManagerExtension::GetBundle(
        AssetBundleSceneManager::AssetBundleManager(), name);
    if (bundle && !bundle->IsBundleCached()) _showDownloadProgress = true;
    return bool(bundle);
  };
  const auto toLower = [](const std::string& name) { return framework::Culture::Named("en").ToLower(name); };

  // The lambda find only ever raises this flag, at a bundle that isn't cached, so it has to be
  // cleared before the first call.
  _showDownloadProgress = false;
  std::vector<std::string> bundles{toLower(bundleName)};
  if (!find(bundles.front())) {
    AssetBundleSceneManager::AssetBundleManager()->Refresh();  // for the next try
    throw framework::Error("Bundle for scene " + sceneName + " is not found");
  }
  for (const std::string& added : additional) {
    const std::string name = toLower(added);
    // Names are compared in lower case, so "Slot_A" and "slot_a" give one entry, and an additional
    // bundle equal to the scene's own isn't added twice.
    if (std::ranges::count(bundles, name)) continue;
    if (find(name))
      bundles.push_back(name);
    else
      framework::Log::Error("Bundle {0} not found", name);
  }
  return bundles;
}

static std::shared_ptr<framework::IAssetBundlePreloader> MakePreloader(
    const std::vector<std::string>& bundles) {
  framework::AssetBundlesPreloadBuilder builder(AssetBundleSceneManager::AssetBundleManager());
  builder.SetInternetAvailabilityService(std::make_shared<app::InternetAvailabilityFromNetworkState>(
      *app::ServiceProvider::networkStateProvider));
  for (const std::string& name : bundles) builder.AddBundleToDownload(name);
  builder.AddDependantBundles();
  return builder.Build();
}

// Only the scene's own bundle, the first one, must come. The others have a few seconds more; those that are
// missing then cost their own feature, never the way into the scene. Gives what is there.
Task<std::vector<std::string>> BaseSceneLoader::Download(std::vector<std::string> bundles) {
  constexpr double patience = 5;
  // Two preloaders look at the same download: this one tells when the scene's own bundle is
  // complete, the other loads the whole list and feeds the progress bar.
  const auto needed = MakePreloader({bundles.front()});
  const Answer downloaded;
  const TaskHandle all = framework::AssetBundlePreloaderExtension::StartLoadWithProgressBar(
      MakePreloader(bundles), *this, this, downloaded.Success(),
      &app::ServiceProvider::networkStateProvider->requestStateListener);
  const Finally stop([all] { all.Stop(); });  // also when the loader's own patience ends
  needed->StartLoad();
  co_await Until([&] {
    return !all.IsRunning() || needed->Update() == framework::AssetBundlePreloaderState::AllTaskCompleted;
  });
  // If the scene's own bundle is complete after 12 seconds, the others have until 17. When all are
  // done earlier, the wait ends at once.
  co_await UntilOrAfter(patience, [&] { return !all.IsRunning(); });
  // Must be read before Stop, after which it could no longer tell a cut from a normal end.
  const bool isCutShort = all.IsRunning();
  all.Stop();
  // After a cut nobody would answer, so the result is awaited only if the download ended by
  // itself. False then means that it was cancelled.
  if (!isCutShort && !co_await downloaded)
    throw framework::Error("The download of scene " + sceneName + " was cancelled");
  const auto isMissing = [](const std::string& name) {
    return !AssetBundleSceneManager::IsBundlePreLoaded(name);
  };
  // The search starts at the second entry, so the scene's own bundle stays in the list whatever
  // the check says.
  bundles.erase(std::remove_if(bundles.begin() + 1, bundles.end(), isMissing), bundles.end());
  co_return bundles;
}

bool BaseSceneLoader::IsOperationCancelled() const {
  return bundleDownloadProgressBar && bundleDownloadProgressBar->IsOperationCancelled();
}

void BaseSceneLoader::SetProgress(float progress, int64_t count, int64_t amount,
                                  std::string_view operationName) {
  // Download progress is dropped once the scene itself loads, so the two don't write to the bar in
  // turns.
  if (bundleDownloadProgressBar && !_loadSceneProgress && _showDownloadProgress)
    bundleDownloadProgressBar->SetProgress(progress, count, amount, operationName);
}

Task<> BaseSceneLoader::LoadSceneProgressCo() {
  if (auto* const bar = dynamic_cast<ISceneLoadingProgress*>(bundleDownloadProgressBar.Get()))
    for (const SceneLoad scene = _loadSceneProgress; !scene->isDone; co_await NextFrame())
      bar->SetLoadSceneProgress(scene->progress);
  _loadSceneProgress = nullptr;
}

}  // namespace lobby

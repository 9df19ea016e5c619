#pragma once

#include "app/services/Game.h"
#include "engine/World.h"
#include "framework/bundles/AbstractProgressBar.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/scene/LoadScene.h"

namespace lobby {

// A progress bar that also tells how far the scene itself is, after its download.
class ISceneLoadingProgress {
 public:
  virtual ~ISceneLoadingProgress() = default;
  virtual void SetLoadSceneProgress(float progress) = 0;
};

// The way from one scene into the next: locks the screen, tells everybody, downloads what the scene needs and
// loads it. The scene that comes up unlocks the screen. When the scene can't be had, or the loader's object
// goes away before, the loader does that itself: the player stays, and may try again.
class BaseSceneLoader : public framework::SceneLoaderComponent,
                        public framework::IProgressBar,
                        public app::IBaseSceneLoader {
 public:
  const std::string& SceneName() const override { return sceneName; }
  void StartLoadScene() override;
  bool IsLoading() const { return _state != State::Idle; }
  // Whether the game has just started, and this isn't a way back from a slot.
  static bool IsPrevSceneLoading();

  engine::Event<> OnBeforeSceneLoad;
  engine::Event<> OnGivenUp;  // the player stays in this scene

  std::string sceneName;   // "Lobby" is that of this project
  std::string bundleName;  // empty for a scene that comes with the app
  bool additive = false;   // a scene that comes with the app replaces the others all the same
  bool loadOnStart = false;
  bool createScreenshotBeforeLoadScene = false;  // shown until the next scene ends the cross-fade
  double patience = 0;                           // seconds in which its bundles must come; 0 waits for ever
  engine::Ref<framework::AbstractProgressBar> bundleDownloadProgressBar;

  void OnStart() override;
  void OnDisable() override;
  DESCRIBE(BaseSceneLoader, (SceneLoaderComponent), sceneName, bundleName, additive, loadOnStart,
           createScreenshotBeforeLoadScene, patience, bundleDownloadProgressBar)

 protected:
  // The steps on the way, in their order.
  virtual void OnBeforeInit() {}
  virtual engine::Task<> Initialize() { co_return; }  // may still choose another scene
  virtual void OnAfterInit() {}
  virtual std::vector<std::string> GetAdditionalBundlesToPreload() const { return {}; }
  virtual void OnBeginLoadBundles() {}
  virtual void OnDoneLoadBundles() {}
  virtual void OnBeforeLoadScene() { GetWorld().Raise(OnBeforeSceneLoad); }
  virtual engine::Task<> LoadSceneProgressCo();
  virtual void OnFailed() {}  // the scene can't be had

 private:
  using SceneLoad = framework::AssetBundleSceneManager::SceneLoad;

  bool IsOperationCancelled() const override;
  void SetProgress(float progress, int64_t count, int64_t amount, std::string_view operationName) override;

  engine::Task<> Load();
  engine::Task<> StopInTime(engine::TaskHandle loading);
  engine::Task<> LoadFromApp();
  engine::Task<> LoadFromBundle();
  engine::Task<> WaitFor(SceneLoad scene);
  engine::Task<std::vector<std::string>> Download(std::vector<std::string> bundles);
  std::vector<std::string> FindBundles();
  void Fail();
  void GiveUp();

  enum class State { Idle, Preparing, LoadingScene } _state = State::Idle;
  const int _loaderId = TakeId();
  static int TakeId();
  bool _showDownloadProgress = true;
  SceneLoad _loadSceneProgress;
};

}  // namespace lobby

/*
 * Starts the game's services and puts the server's choice of picture behind the loading bar. The
 * first scene's Start launches ChooseBack, which stores the server's answer in a per-world
 * variable. ShowBack waits for that variable and the bundle system, then clones the picture if its
 * bundle is cached. The variable links the two, so the answer may come in one scene and be used in
 * another.
 */
#include "LoadingSceneBackController.h"

#include "DeviceChangeProcessor.h"
#include "app/player/User.h"
#include "app/services/GlobalComponents.h"
#include "app/services/ServiceProvider.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "framework/texts/Culture.h"
#include "framework/texts/StringUtils.h"

namespace lobby {

REGISTER(LoadingSceneBackController)
REGISTER(LoadingSceneBackControllerInit)

using namespace engine;
using framework::AssetBundleSceneManager;
using framework::IAssetBundle;

static constexpr auto BUNDLE_NAME_PREF = "loading_backs/";
static const PerWorld<std::shared_ptr<app::ILoadingScreenConfig>> sLoadingBacksConfig;

std::string LoadingSceneBackController::GetBundleName(const std::string& screenName) {
  // "Autumn" gives "loading_backs/autumn".
  return BUNDLE_NAME_PREF + framework::Culture::Named("en").ToLower(screenName);
}
std::shared_ptr<app::ILoadingScreenConfig> LoadingSceneBackController::LoadingBacksConfig() {
  return *sLoadingBacksConfig;
}
void LoadingSceneBackController::SetLoadingBacksConfig(std::shared_ptr<app::ILoadingScreenConfig> config) {
  *sLoadingBacksConfig = std::move(config);
}

Ref<IAssetBundle> LoadingSceneBackController::FindCachedBack() {
  const auto config = LoadingBacksConfig();
  if (!config || framework::StringUtils::IsEmptyOrZero(config->graphics)) return nullptr;
  const auto bundle = framework::AssetBundleManagerExtension::GetBundle(
      AssetBundleSceneManager::AssetBundleManager(), GetBundleName(config->graphics));
  return bundle && bundle->IsBundleCached() ? bundle : nullptr;
}

Task<> LoadingSceneBackController::ShowBack() {
  co_await Until([] { return LoadingBacksConfig() && AssetBundleSceneManager::IsInitialized(); });
  _backBundle = FindCachedBack();
  if (!_backBundle) co_return;
  // The member already holds the bundle, so OnDestroy unloads it even if the scene goes in the
  // middle of the load.
  _backBundle->LoadAndRetain(nullptr, true);
  co_await Until([this] { return _backBundle->IsCompleted(); });
  const std::string& graphics = LoadingBacksConfig()->graphics;
  // The part after the colon keeps the case that the server sent, unlike the name by which the
  // bundle was looked up.
  const auto back = GetWorld().assets.Find<SceneObject>(_backBundle->BundleName() + ":" + graphics);
  if (!back) {
    framework::Log::Error("[LoadingSceneBackController] Back with id {0} is not found", graphics);
    co_return;
  }
  SceneObject& shown = back->Clone(*backRoot);
  shown.transform.Reset();
  shown.SetActive(true);
  // Hidden last, so each earlier way out leaves the default picture in place.
  defaultBack->SetActive(false);
}

void LoadingSceneBackController::OnDestroy() {
  if (_backBundle) _backBundle->Unload();
}

// Over a slow network the answer comes when the first scene is gone.
static Task<> ChooseBack() {
  co_await Until(app::User::IsInintialized);
  app::LoadingScreenConfigCommand command(*app::ServiceProvider::serverConnection);
  const Answer<std::shared_ptr<app::ILoadingScreenConfig>> answer;
  command.GetConfig(answer.Success(), answer.Failure());
  if (auto config = co_await answer)
    LoadingSceneBackController::SetLoadingBacksConfig(std::move(*config));
  else if (!answer.Error().empty())  // a reset drops the question
    framework::Log::Error(answer.Error());
}

Task<> LoadingSceneBackControllerInit::Start() {
  // Set before the services start, so that their first requests already find the handler.
  framework::NetworkService::SetDeviceChangeErrorHandler(std::make_shared<DeviceChangeProcessor>());
  app::GlobalComponents::ForceInit();
  // Started through CoroutineHelper and not through this component's Run, since the question has
  // to outlive the first scene.
  framework::CoroutineHelper::Start(ChooseBack());
  co_await Until([this] { return loadScene->WaitComplete(); });
  loadScene->StartLoadScene();
}

}  // namespace lobby

#pragma once

#include "app/services/LoadingScreenConfigCommand.h"
#include "framework/bundles/IAssetBundle.h"
#include "framework/scene/LoadScene.h"

namespace lobby {

// The picture behind the loading bar, which the server chooses. Only a picture that the device has already is
// shown; the lobby downloads the others for the next start.
class LoadingSceneBackController : public engine::Component {
 public:
  static std::string GetBundleName(const std::string& screenName);
  static std::shared_ptr<app::ILoadingScreenConfig> LoadingBacksConfig();  // none before the server has told
  static void SetLoadingBacksConfig(std::shared_ptr<app::ILoadingScreenConfig> config);
  // Empty without a choice, or for one that isn't on the device.
  static engine::Ref<framework::IAssetBundle> FindCachedBack();

  engine::Ref<engine::SceneObject> backRoot, defaultBack;
  void OnStart() override { Run(ShowBack()); }
  void OnDestroy() override;
  DESCRIBE(LoadingSceneBackController, (Component), backRoot, defaultBack)

 private:
  engine::Task<> ShowBack();

  engine::Ref<framework::IAssetBundle> _backBundle;
};

// Starts the services in the game's first scene, and asks for that picture. The loading scene doesn't wait
// for the answer.
class LoadingSceneBackControllerInit : public engine::Component {
 public:
  engine::Ref<framework::LoadScene> loadScene;
  void OnStart() override { Run(Start()); }
  DESCRIBE(LoadingSceneBackControllerInit, (Component), loadScene)

 private:
  engine::Task<> Start();
};

}  // namespace lobby

/*
 * Waits for the bundle manager, loads the template and clones it below the place. The two
 * callbacks of LoadAsset end in one answer, so that the coroutine can wait for success and failure
 * alike.
 */
#include "PieceOfBundle.h"

#include "engine/Answer.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;
using framework::AssetBundleSceneManager;

Task<Ref<SceneObject>> LoadPiece(Ref<SceneObject> place, std::string path) {
  co_await AssetBundleSceneManager::WaitForInitialization();
  framework::AssetBundleRef<SceneObject> piece(path);
  const auto manager = AssetBundleSceneManager::AssetBundleManager();
  if (!framework::AssetBundleManagerExtension::GetBundle(manager, piece.BundleName())) {
    framework::Log::Error("There is no bundle for " + path);
    co_return nullptr;
  }
  const Answer<Ref<SceneObject>> answer;
  if (place)
    piece.LoadAsset(
        manager, place, [found = answer.Success()](SceneObject& model) { found(&model); }, answer.Failure());
  // A failed load turns into null here and ends like a missing model.
  const auto model = (co_await answer).value_or(nullptr);
  // The place is asked about again, as it may have gone while the template was loading.
  if (!model || !place) co_return nullptr;
  co_return &model->Clone(*place);
}

}  // namespace ui

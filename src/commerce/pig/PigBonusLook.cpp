/*
 * Loads one look of the piggy bank from an asset bundle and places it below its holder. The look's
 * name, derived from the running sale, decides whether a call keeps the current view or replaces
 * it. A failed load clears the name, so the next call tries again.
 */
#include "PigBonusLook.h"

#include "engine/Scalar.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"

namespace commerce {

using engine::SceneObject;
using framework::AssetBundleSceneManager;

void PigBonusLook::Show(const IPigBonusConfigResult& config, OnShown onShown, std::function<void()> onError) {
  const std::string sale = config.Sale() ? config.Sale()->graphics : "";
  const std::string name = sale + (_piece == Piece::Button ? "PigButton" : "PigWindowContent");
  if (name == _name) {
    // While this look is still loading, the call that began it reports the view.
    if (_view) onShown(*_view);
    return;
  }
  if (_holder) _holder->Destroy();
  _name = name;
  _view = nullptr;
  _holder = &_place->AddChild("Look");

  const bool isUsualButton = sale.empty() && _piece == Piece::Button;
  // A sale with graphics "Gold" takes GoldPigButton from pig_bonus/gold_pig_window_content;
  // without a sale the button is PigButton from pig_bonus/pig_button.
  const std::string bundle =
      "pig_bonus/" + (isUsualButton  ? "pig_button"
                      : sale.empty() ? "pig_window_content"
                                     : engine::LowerCase(sale) + "_pig_window_content");
  const auto fail = [this, onError] {
    _name.clear();
    engine::Fire(onError);
  };
  const auto manager = AssetBundleSceneManager::AssetBundleManager();
  if (!framework::AssetBundleManagerExtension::GetBundle(manager, bundle)) {
    framework::Log::Error("[PigBonusLook]Bundle " + bundle + " is not found");
    return fail();
  }
  const auto show = [this, onShown](const SceneObject& model) {
    _view = &model.Clone(*_holder);
    _view->SetLayerOfTree(_place->layer);
    _view->SetActive(true);
    onShown(*_view);
  };
  framework::AssetBundleRef<SceneObject>(bundle, name).LoadAsset(manager, _holder, show, fail);
}

}  // namespace commerce

#pragma once

#include <vector>

#include "IAssetBundle.h"
#include "engine/SceneObject.h"

namespace framework {

// Keeps bundles loaded until its object is destroyed.
class BundleRefHolder : public engine::Component {
 public:
  ~BundleRefHolder() override;  // and no OnDestroy, which an object that never was active doesn't get
  // Lets an object hold a bundle, once however often it is asked for.
  static void RetainAndRegisterForUnloadIfNotRegistered(const engine::Ref<engine::SceneObject>& owner,
                                                        const engine::Ref<IAssetBundle>& bundle);
  void RetainAndRegisterForUnloadIfNotRegistered(const engine::Ref<IAssetBundle>& bundle);

  DESCRIBE(BundleRefHolder, (Component))

 private:
  std::vector<engine::Ref<IAssetBundle>> _registeredAssetBundles;
};

}  // namespace framework

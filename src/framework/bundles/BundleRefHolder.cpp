/*
 * Ties the use of bundles to the life of a scene object. The static method finds or adds the
 * holder on the owner, the other one retains the bundle, and the destructor gives each one back.
 */
#include "BundleRefHolder.h"

#include <algorithm>

#include "framework/values/Errors.h"

namespace framework {

REGISTER(BundleRefHolder)

void BundleRefHolder::RetainAndRegisterForUnloadIfNotRegistered(const engine::Ref<engine::SceneObject>& owner,
                                                                const engine::Ref<IAssetBundle>& bundle) {
  if (!owner) throw ArgumentNullError("owner");
  if (owner->IsDestroyed()) throw DisposedError("owner");
  auto holder = owner->Get<BundleRefHolder>();
  if (!holder) holder = &owner->Add<BundleRefHolder>();
  holder->RetainAndRegisterForUnloadIfNotRegistered(bundle);
}

void BundleRefHolder::RetainAndRegisterForUnloadIfNotRegistered(const engine::Ref<IAssetBundle>& bundle) {
  if (!bundle) throw ArgumentNullError("bundle");
  // Retains once per bundle, to match the single Unload in the destructor.
  if (std::ranges::count(_registeredAssetBundles, bundle)) return;
  bundle->Retain();
  _registeredAssetBundles.push_back(bundle);
}

BundleRefHolder::~BundleRefHolder() {
  // Tested again, as a bundle may be gone before its holder.
  for (const auto& bundle : _registeredAssetBundles)
    if (bundle) bundle->Unload();
}

}  // namespace framework

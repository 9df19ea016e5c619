/*
 * Groups the manifest's bundles by category once, in the constructor, and makes loaders from those
 * groups or from bundle names. Whether a bundle is cached is asked anew at each request for
 * categories, while the groups themselves stay as they were built. CategoriesManagerWrapper puts
 * off that construction until the asset bundle manager is initialized, and its CategoriesManager()
 * is null until then.
 */
#include "BundleCategoriesManager.h"

#include "BundleInGameLoader.h"
#include "LoadContainer.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

BundleCategoriesManager::BundleCategoriesManager(engine::Ref<IAssetBundleManager> manager,
                                                 const IBundleMetaCategories& bundleMeta)
    : _manager(std::move(manager)) {
  if (!_manager || !_manager->IsInitialized())
    throw InvalidOperationError("[BundleCategoriesManager] manager should be initialized");
  // Gives each known category a list, even an empty one, so that a category without bundles can be
  // told from an unknown name, which throws later.
  for (const auto& category : bundleMeta.Categories()) _categoriesBundles[category];
  for (const auto& [name, bundle] : *_manager->AllBundles()) {
    const std::string& meta = bundle->Info().meta;
    const std::string category = meta.empty() ? "" : bundleMeta.GetCategoryFromMeta(meta);
    // A bundle without notes or without a category is passed over silently; one with a category
    // that isn't in the list above is logged and left out too.
    if (category.empty()) continue;
    if (const auto found = _categoriesBundles.find(category); found != _categoriesBundles.end())
      found->second.push_back(bundle.get());
    else
      Log::Trace("[BundleCategoriesManager] {0} has the unknown category {1}", name, category);
  }
}

BundleCategoriesManager::Bundles BundleCategoriesManager::GetNotCachedBundlesForTypes(
    const std::vector<std::string>& types) const {
  Bundles missing;
  for (const auto& type : types) {
    const auto found = _categoriesBundles.find(type);
    if (found == _categoriesBundles.end()) throw KeyNotFoundError("There is no category " + type);
    for (const auto& bundle : found->second)
      if (!bundle->IsBundleCached()) missing.push_back(bundle);
  }
  return missing;
}

// Loaders and weights run in parallel: the entry at an index belongs to the same bundle in both.
// The weight is the bundle's size, so sizes 300 and 100 give the weights 300 and 100.
static std::shared_ptr<ILoader> MakeLoader(const BundleCategoriesManager::Bundles& bundles) {
  LoadContainer::Loaders loaders;
  std::vector<float> weights;
  for (const auto& bundle : bundles) {
    loaders.push_back(std::make_shared<BundleInGameLoader>(bundle));
    weights.push_back(float(bundle->Info().size));
  }
  return std::make_shared<ParallelLoadContainer>(std::move(loaders), std::move(weights));
}

std::shared_ptr<ILoader> BundleCategoriesManager::TryGetCacheLoaderForTypes(
    const std::vector<std::string>& types) const {
  // An unknown type throws here, so null means that nothing in the given categories was missing at
  // the time of the call.
  const Bundles missing = GetNotCachedBundlesForTypes(types);
  return missing.empty() ? nullptr : MakeLoader(missing);
}

// Doesn't look whether the bundle is cached; the caller gets a loader either way.
std::shared_ptr<ILoader> BundleCategoriesManager::CreateLoaderForBundle(const std::string& name) const {
  return std::make_shared<BundleInGameLoader>(Find(name));
}

std::shared_ptr<ILoader> BundleCategoriesManager::CreateLoaderForBundles(
    const std::vector<std::string>& names) const {
  Bundles bundles;
  // Looks up all names before making a loader, so an unknown one throws with nothing created. A
  // name given twice gets two loaders.
  for (const auto& name : names) bundles.push_back(Find(name));
  return MakeLoader(bundles);
}

engine::Ref<IAssetBundle> BundleCategoriesManager::Find(const std::string& name) const {
  if (const auto bundle = AssetBundleManagerExtension::GetBundle(_manager, name)) return bundle;
  throw KeyNotFoundError("Bundle not found: " + name);
}

CategoriesManagerWrapper::CategoriesManagerWrapper(engine::Ref<IAssetBundleManager> manager,
                                                   std::shared_ptr<const IBundleMetaCategories> bundleMeta,
                                                   engine::Component& taskHost)
    : _manager(std::move(manager)), _bundleMeta(std::move(bundleMeta)) {
  // Started last, because the task works on this object and reads both members set above.
  _waiting = taskHost.Run(WaitForManager());
}

engine::Task<> CategoriesManagerWrapper::WaitForManager() {
  co_await engine::Until([this] { return _manager->IsInitialized(); });
  _categoryManager = std::make_unique<BundleCategoriesManager>(_manager, *_bundleMeta);
}

// Also called by the destructor, since the waiting task uses this object. Categories that were
// already made remain available.
void CategoriesManagerWrapper::Terminate() { _waiting.Stop(); }

}  // namespace framework

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "IAssetBundleManager.h"
#include "ILoader.h"
#include "engine/Component.h"

namespace framework {

// Reads from the notes on a bundle to which category it belongs.
class IBundleMetaCategories {
 public:
  virtual ~IBundleMetaCategories() = default;
  virtual std::vector<std::string> Categories() const = 0;                     // all that there are
  virtual std::string GetCategoryFromMeta(const std::string& json) const = 0;  // an empty text: no category
};

// Sorts the bundles of the manifest by category, to load them together.
class BundleCategoriesManager : public engine::Object {
 public:
  BundleCategoriesManager(engine::Ref<IAssetBundleManager> manager, const IBundleMetaCategories& bundleMeta);

  using Bundles = std::vector<engine::Ref<IAssetBundle>>;
  Bundles GetNotCachedBundlesForTypes(const std::vector<std::string>& types) const;

  // The loaders bring their bundles into the cache, all at once.
  std::shared_ptr<ILoader> TryGetCacheLoaderForTypes(const std::vector<std::string>& types) const;  // or none
  std::shared_ptr<ILoader> CreateLoaderForBundle(const std::string& name) const;
  std::shared_ptr<ILoader> CreateLoaderForBundles(const std::vector<std::string>& names) const;

  const engine::Ref<IAssetBundleManager>& Manager() const { return _manager; }

 private:
  engine::Ref<IAssetBundle> Find(const std::string& name) const;

  engine::Ref<IAssetBundleManager> _manager;
  std::map<std::string, Bundles> _categoriesBundles;
};

// Makes the categories as soon as the manifest is there.
class CategoriesManagerWrapper : public engine::Object {
 public:
  CategoriesManagerWrapper(engine::Ref<IAssetBundleManager> manager,
                           std::shared_ptr<const IBundleMetaCategories> bundleMeta,
                           engine::Component& taskHost);
  ~CategoriesManagerWrapper() override { Terminate(); }

  engine::Ref<BundleCategoriesManager> CategoriesManager() const { return _categoryManager.get(); }
  void Terminate();  // waits no longer

 private:
  engine::Task<> WaitForManager();

  engine::Ref<IAssetBundleManager> _manager;
  std::shared_ptr<const IBundleMetaCategories> _bundleMeta;
  std::unique_ptr<BundleCategoriesManager> _categoryManager;
  engine::TaskHandle _waiting;
};

}  // namespace framework

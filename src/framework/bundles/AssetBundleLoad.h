#pragma once

#include <memory>

#include "BundleLoaderWithStreamingAssets.h"
#include "IAssetBundle.h"
#include "engine/Component.h"

namespace framework {

// A bundle of the manifest. The bundle counts its holders: the first one loads it, after all that it needs,
// and with the last one it goes.
class AssetBundleLoad : public engine::Object, public IAssetBundle {
 public:
  AssetBundleLoad(AssetBundleInfo info, const std::string& url,
                  std::vector<engine::Ref<IAssetBundle>> assetBundleDependencies,
                  std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy,
                  engine::Ref<engine::Component> taskHost);

  // The server has another version by now. What is loaded stays until nobody holds it any more.
  void Update(AssetBundleInfo info, const std::string& url,
              std::vector<engine::Ref<IAssetBundle>> assetBundleDependencies);

  bool IsThisBundleCached() const override { return _bundleLoader.IsBundleCached(); }
  bool IsBundleCached() const override;
  const engine::Content* AssetBundle() const override { return _bundleLoader.AssetBundle(); }
  IAssetBundleInfo& Info() const override { return _info; }
  const std::string& BundleName() const override { return _info.name; }
  int RefCount() const override { return _refCount; }

  void LoadAndRetain(std::function<void(IAssetBundle&)> onComplete, bool loadParallel) override;
  void Retain() override;
  void Unload() override;

  bool InProgress() const override;
  bool IsCompleted() const override;
  std::string Error() const override;
  int64_t OverallSize() const override;
  int64_t Downloaded() const override;
  int64_t BundleSize() const override { return _info.size; }
  int64_t BundleDownloaded() const override { return _bundleLoader.Downloaded(); }
  const std::vector<engine::Ref<IAssetBundle>>& Dependencies() const override { return _dependencies; }

 private:
  engine::Task<> Load(std::function<void(IAssetBundle&)> onComplete, bool loadParallel);

  AssetBundleInfo _info;
  std::vector<engine::Ref<IAssetBundle>> _dependencies, _newestDependencies;
  const engine::Ref<engine::Component> _taskHost;
  BundleLoaderWithStreamingAssets _bundleLoader;
  bool _holdsDependencies = false;
  int _refCount = 0;
};

}  // namespace framework

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "AbstractProgressBar.h"
#include "IAssetBundleManager.h"
#include "engine/Task.h"

namespace framework {

// Bundles that are loaded and let go together.
class AssetBundleSceneManagerBundleLoader : public engine::Object {
 public:
  using Bundles = std::vector<engine::Ref<IAssetBundle>>;

  AssetBundleSceneManagerBundleLoader(engine::Ref<IProgressBar> progressBar,
                                      engine::Ref<IAssetBundleManager> assetBundleManager);
  ~AssetBundleSceneManagerBundleLoader() override { Unload(); }

  void Add(const std::string& bundleName);
  // Once, when all are added. Ends when each is loaded or failed.
  engine::Task<> LoadAndRetain(bool loadParallel);
  void Unload();

  bool IsCompleted() const;
  bool HasErrors() const;
  int64_t Size() const { return _size; }  // bytes that had to be downloaded when the loading began
  int64_t Downloaded() const;             // of these
  int64_t BundleSize() const;             // of all bundles that were added, cached or not
  int64_t BundleDownloaded() const;
  Bundles Dependencies() const;  // what they need besides each other, each once

 private:
  void FindOutWhatIsMissing();
  void UpdateProgressBar() const;

  const engine::Ref<IProgressBar> _progressBar;
  const engine::Ref<IAssetBundleManager> _assetBundleManager;
  Bundles _progresses;
  Bundles _progressesToFollow;  // bundles that weren't cached
  int64_t _size = 0;
  bool _isRetained = false;
};

}  // namespace framework

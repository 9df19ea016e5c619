/*
 * Declares a group of asset bundles that is filled, loaded and released as a unit. The owner calls
 * Add for the bundles, then LoadAndRetain, and learns the outcome from one of the two events in
 * the interface. Code that only follows or ends the loading can work through the interface, which
 * has no way to add bundles or to begin.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "AbstractProgressBar.h"
#include "IAssetBundleManager.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace framework {

class IAssetBundleSceneManagerBundleLoader {
 public:
  virtual ~IAssetBundleSceneManagerBundleLoader() = default;
  virtual int64_t Downloaded() const = 0;
  virtual bool IsCompleted() const = 0;
  virtual bool HasErrors() const = 0;
  virtual void Unload() = 0;

  // One of them is raised, once.
  engine::Event<> OnLoadComplete;
  engine::Event<> OnLoadWithErrors;
};

// Bundles that are loaded and let go together.
class AssetBundleSceneManagerBundleLoader : public engine::Object,
                                            public IAssetBundleSceneManagerBundleLoader {
 public:
  AssetBundleSceneManagerBundleLoader(engine::Ref<IProgressBar> progressBar,
                                      engine::Ref<IAssetBundleManager> assetBundleManager);
  // In a destructor the call goes to this class's Unload, even for an object of a derived class.
  // It also runs when the owner has called Unload before, so Unload must bear being called twice.
  ~AssetBundleSceneManagerBundleLoader() override { Unload(); }

  void Add(engine::Ref<IAssetBundle> bundle);
  void Add(const std::string& bundleName);
  void Add(const std::vector<std::string>& bundleNames);
  void LoadAndRetain(bool loadParallel);

  int64_t Size();  // bytes that had to be downloaded when the loading began
  int64_t Downloaded() const override;
  int64_t BundleSize() const;
  int64_t BundleDownloaded() const;
  std::vector<engine::Ref<IAssetBundle>> Dependencies() const;
  bool IsCompleted() const override;
  bool HasErrors() const override;
  void Unload() override;

 private:
  engine::Task<> Watch();
  void UpdateProgressBar();

  engine::Ref<IProgressBar> _progressBar;
  engine::Ref<IAssetBundleManager> _assetBundleManager;
  std::vector<engine::Ref<IAssetBundle>> _progresses;
  std::vector<engine::Ref<IAssetBundle>> _progressesToFollow;
  int64_t _size = 0;
  bool _isRetained = false;
  // Declared last and so destroyed first, while the members above still exist.
  engine::Tasks _tasks;
};

}  // namespace framework

#pragma once

#include "IAssetBundle.h"
#include "ILoader.h"

namespace framework {

// Brings a bundle into the cache, as one part of a larger loading.
class BundleInGameLoader : public ILoader {
 public:
  static constexpr float progressWeightMultiplier = 1;

  explicit BundleInGameLoader(engine::Ref<IAssetBundle> bundle) : _bundle(std::move(bundle)) {}
  ~BundleInGameLoader() override { Release(); }
  const engine::Ref<IAssetBundle>& Bundle() const { return _bundle; }

  void StartLoad() override;
  bool IsDone() const override { return _loadingFinished; }
  float Progress() const override;

 private:
  void Finish(IAssetBundle&);
  void Release();

  engine::Ref<IAssetBundle> _bundle;
  bool _retained = false;
  bool _loadingFinished = false;
};

}  // namespace framework

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "IAssetBundle.h"

namespace framework {

using AssetBundles = std::map<std::string, std::unique_ptr<IAssetBundle>, std::less<>>;  // by name

// Knows all bundles that the game can load.
class IAssetBundleManager {
 public:
  virtual ~IAssetBundleManager() = default;
  virtual bool IsCacheAvailable() const = 0;
  virtual bool IsInitialized() const = 0;
  virtual const AssetBundles* AllBundles() const = 0;  // none until the manifest is read
  virtual std::string BuildUrlForBundle(const IAssetBundle& bundle) const = 0;
  // Reads the manifest anew: the server may have other bundles by now. Those that are loaded stay as they are.
  virtual void Refresh() = 0;
};

namespace AssetBundleManagerExtension {

// Names are in lower case and compared exactly. There is no bundle for a name that the manifest doesn't list.
engine::Ref<IAssetBundle> GetBundle(const engine::Ref<IAssetBundleManager>& manager, std::string_view name);

}  // namespace AssetBundleManagerExtension

}  // namespace framework

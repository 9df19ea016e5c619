#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "AssetBundleInfo.h"

namespace framework {

// The list of all bundles, as the assets server gives it. One in which a bundle has no name or the name of
// another, or needs itself or one that isn't there, is an error.
class BundleManifest {
 public:
  explicit BundleManifest(const JsonObject& manifest);
  static BundleManifest LoadFromFile(const std::string& fileName);

  using Infos = std::vector<IAssetBundleInfo*>;
  const std::map<std::string, AssetBundleInfo, std::less<>>& AllBundles() const { return _allBundles; }
  IAssetBundleInfo& GetBundle(std::string_view bundleName) const;  // an error when there is none
  Infos GetDirectDependensies(std::string_view bundleName) const;
  Infos GetDirectDependensies(IAssetBundleInfo& bundle) const;
  Infos GetDirectDependensiesFromBundles(const std::vector<std::string>& bundleNames) const;  // each once
  std::set<std::string> GetBundlesAndAllDependencies(const std::vector<std::string>& bundleNames) const;

 private:
  void Add(AssetBundleInfo info);
  void CheckDependencies() const;

  std::map<std::string, AssetBundleInfo, std::less<>> _allBundles;
};

}  // namespace framework

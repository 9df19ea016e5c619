#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "AssetBundleInfo.h"

namespace framework {

// The list of all bundles, as the assets server gives it. A list in which a bundle has no name or the name of
// another, or needs itself, is an error. A bundle that needs one that isn't there is left out.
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
  // With the named ones, each once.
  Infos GetBundlesAndAllDependencies(const std::vector<std::string>& bundleNames) const;
  Infos InOrderOfDependencies() const;  // each after all that it needs

 private:
  void Add(AssetBundleInfo info);
  bool LeaveOutIncomplete();  // true when it found some: others may need those

  std::map<std::string, AssetBundleInfo, std::less<>> _allBundles;
};

}  // namespace framework

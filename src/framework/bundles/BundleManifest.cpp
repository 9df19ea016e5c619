/*
 * Reads the bundle list from JSON into a map by name and answers questions about dependencies. The
 * constructor first adds all entries, then drops those that can't be completed, and last checks
 * for circles, so later lookups of a dependency find their entry. The Infos it returns point into
 * that map, so the manifest has to outlive them.
 */
#include "BundleManifest.h"

#include <algorithm>

#include "engine/platform/Files.h"
#include "framework/log/Log.h"
#include "framework/services/TopologicalSort.h"
#include "framework/values/Errors.h"

namespace framework {

BundleManifest::BundleManifest(const JsonObject& manifest) {
  const JsonArray bundles = manifest.GetArray("bundles");
  if (!bundles) throw InvalidOperationError("Field 'bundles' not set in manifest");
  for (const Json& bundle : bundles) {
    const JsonObject entry = bundle.AsObject();
    if (!entry) throw InvalidOperationError("Bundle info is null");
    Add(AssetBundleInfo(entry));
  }
  while (LeaveOutIncomplete()) continue;
  // Called for its check alone: a circle throws here instead of at the first use. It must follow
  // the removal above, because it looks up each dependency and would throw on a missing one.
  InOrderOfDependencies();
}

// One pass may not be enough. If A needs B and B needs C, which isn't there, the first pass keeps
// A, as B is still present, and removes B; the second removes A, and the third finds nothing and
// ends the loop.
bool BundleManifest::LeaveOutIncomplete() {
  return std::erase_if(_allBundles, [this](const auto& entry) {
    const auto& needed = entry.second.directDependencies;
    const auto missing =
        std::ranges::find_if(needed, [this](const auto& name) { return !_allBundles.contains(name); });
    if (missing == needed.end()) return false;
    Log::Error("The bundle {0} can't be used: it needs {1}, which isn't there", entry.first, *missing);
    return true;
  });
}

BundleManifest BundleManifest::LoadFromFile(const std::string& fileName) {
  if (fileName.empty()) throw ArgumentNullError("fileName");
  const std::string text = engine::ReadFile(fileName);
  if (text.empty()) throw ArgumentError("File is empty", "fileName");
  return BundleManifest(JsonObject(text));
}

void BundleManifest::Add(AssetBundleInfo info) {
  // A copy, because info is moved into the map in the same call that uses the name as key.
  const std::string name = info.name;
  if (name.empty()) throw InvalidOperationError("Bundle has no name");
  if (!_allBundles.emplace(name, std::move(info)).second)
    throw InvalidOperationError("Two bundles have the name " + name);
}

IAssetBundleInfo& BundleManifest::GetBundle(std::string_view bundleName) const {
  if (const auto found = _allBundles.find(bundleName); found != _allBundles.end()) return found->second;
  Log::Trace("Bundle name: {0}", bundleName);
  throw KeyNotFoundError("Bundle not found");
}

BundleManifest::Infos BundleManifest::GetDirectDependensies(std::string_view bundleName) const {
  return GetDirectDependensies(GetBundle(bundleName));
}

BundleManifest::Infos BundleManifest::GetDirectDependensies(IAssetBundleInfo& bundle) const {
  Infos dependencies;
  for (const auto& name : bundle.directDependencies) dependencies.push_back(&GetBundle(name));
  return dependencies;
}

// Comparing pointers is enough to find duplicates, as each name has just one entry in the map. The
// order of first appearance is kept.
static void AddNew(const BundleManifest::Infos& infos, BundleManifest::Infos& to) {
  for (IAssetBundleInfo* info : infos)
    if (!std::ranges::count(to, info)) to.push_back(info);
}

BundleManifest::Infos BundleManifest::GetDirectDependensiesFromBundles(
    const std::vector<std::string>& bundleNames) const {
  Infos dependencies;
  for (const auto& name : bundleNames) AddNew(GetDirectDependensies(name), dependencies);
  return dependencies;
}

BundleManifest::Infos BundleManifest::GetBundlesAndAllDependencies(
    const std::vector<std::string>& bundleNames) const {
  Infos all;
  for (const auto& name : bundleNames) AddNew({&GetBundle(name)}, all);
  // Walks the list while it grows, by index because push_back can invalidate iterators. If A needs
  // B and C, and B needs C, then asking for A gives A, B, C: the second C is skipped.
  for (size_t i = 0; i < all.size(); ++i) AddNew(GetDirectDependensies(*all[i]), all);
  return all;
}

BundleManifest::Infos BundleManifest::InOrderOfDependencies() const {
  Infos bundles;
  for (const auto& [name, info] : _allBundles) bundles.push_back(&info);
  return TopologicalSort::Sort(
      bundles, [this](IAssetBundleInfo* info) { return GetDirectDependensies(*info); },
      [](IAssetBundleInfo* info, const auto&) {
        throw InvalidOperationError("The bundle " + info->name + " needs itself");
      });
}

}  // namespace framework

/*
 * Counts the holders of a bundle and loads it along with its dependencies. The first load retains
 * the dependencies once, however many holders follow, waits for them and then runs the bundle's
 * own loader. The last Unload releases them and resets the loader. Questions about state, errors
 * and bytes combine the loader's answer with those of the dependencies.
 */
#include "AssetBundleLoad.h"

#include <algorithm>

#include "engine/Event.h"
#include "framework/values/Errors.h"

namespace framework {

AssetBundleLoad::AssetBundleLoad(AssetBundleInfo info, const std::string& url,
                                 std::vector<engine::Ref<IAssetBundle>> assetBundleDependencies,
                                 std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy,
                                 engine::Ref<engine::Component> taskHost)
    : _info(std::move(info)),
      _dependencies(std::move(assetBundleDependencies)),
      _newestDependencies(_dependencies),
      _taskHost(std::move(taskHost)),
      _bundleLoader(_info.At(url), _info.name, std::move(errorHandlingPolicy)) {}

void AssetBundleLoad::Update(AssetBundleInfo info, const std::string& url,
                             std::vector<engine::Ref<IAssetBundle>> assetBundleDependencies) {
  _info = std::move(info);
  _bundleLoader.SetSource(_info.At(url));
  _newestDependencies = std::move(assetBundleDependencies);
  // Loaded content keeps the dependencies it was loaded with. The new ones wait in
  // _newestDependencies until the last Unload puts them in place.
  if (_bundleLoader.IsCompleted()) return;
  if (_holdsDependencies) {
    // Retain first, release after: a dependency in both lists would otherwise lose its last holder
    // in between and be unloaded.
    for (const auto& dependency : _newestDependencies) dependency->LoadAndRetain(nullptr, true);
    for (const auto& dependency : _dependencies) dependency->Unload();
  }
  _dependencies = _newestDependencies;
}

void AssetBundleLoad::LoadAndRetain(std::function<void(IAssetBundle&)> onComplete, bool loadParallel) {
  // Counted before the task runs, so that Unload may follow at once.
  ++_refCount;
  _taskHost->Run(Load(std::move(onComplete), loadParallel));
}

engine::Task<> AssetBundleLoad::Load(std::function<void(IAssetBundle&)> onComplete, bool loadParallel) {
  if (!std::exchange(_holdsDependencies, true))
    for (const auto& dependency : _dependencies) dependency->LoadAndRetain(nullptr, loadParallel);
  const auto areDependenciesThere = [this] {
    // Once Unload has released the dependencies nobody loads them any more, and waiting for them
    // might never end.
    return !_holdsDependencies ||
           std::ranges::all_of(_dependencies, [](const auto& bundle) { return bundle->IsCompleted(); });
  };
  co_await engine::Until(areDependenciesThere);
  // The last holder may have left during the wait. Then nothing is loaded, but onComplete is still
  // called, so it has to check AssetBundle() itself.
  if (_refCount > 0) co_await _bundleLoader.Load(loadParallel);
  co_await engine::Until(areDependenciesThere);  // a new version may need others
  Fire(onComplete, *this);
}

void AssetBundleLoad::Retain() {
  if (_refCount == 0) throw InvalidOperationError("Call LoadAndRetain first.");
  ++_refCount;
}

void AssetBundleLoad::Unload() {
  if (_refCount == 0)
    throw InvalidOperationError("Unbalanced call to Unload. You missing LoadAndRetain or Retain. Bundle: " +
                                _info.name);
  if (--_refCount > 0) return;
  // The exchange returns the list that was retained, which is the one to release, and leaves the
  // newest one for the next load.
  if (std::exchange(_holdsDependencies, false))
    for (const auto& dependency : std::exchange(_dependencies, _newestDependencies)) dependency->Unload();
  _bundleLoader.Reset();
}

bool AssetBundleLoad::IsBundleCached() const {
  return IsThisBundleCached() &&
         std::ranges::all_of(_dependencies, [](const auto& bundle) { return bundle->IsBundleCached(); });
}
bool AssetBundleLoad::InProgress() const {
  return _bundleLoader.InProgress() ||
         std::ranges::any_of(_dependencies, [](const auto& bundle) { return bundle->InProgress(); });
}
bool AssetBundleLoad::IsCompleted() const {
  return _bundleLoader.IsCompleted() &&
         std::ranges::all_of(_dependencies, [](const auto& bundle) { return bundle->IsCompleted(); });
}

std::string AssetBundleLoad::Error() const {
  // The bundle's own error goes first, then that of the first dependency that has one.
  std::string error = _bundleLoader.Error();
  for (const auto& dependency : _dependencies)
    if (error.empty()) error = dependency->Error();
  return error;
}
int64_t AssetBundleLoad::OverallSize() const {
  int64_t size = BundleSize();
  // A dependency counts once for each path to it: if two dependencies both need a third, its size
  // is added twice. Downloaded adds up the same way, so the two stay comparable.
  for (const auto& dependency : _dependencies) size += dependency->OverallSize();
  return size;
}
int64_t AssetBundleLoad::Downloaded() const {
  int64_t downloaded = BundleDownloaded();
  for (const auto& dependency : _dependencies) downloaded += dependency->Downloaded();
  return downloaded;
}

engine::Task<> BundleContinuousOperationExtension::WaitForCompletion(
    engine::Ref<IAssetBundle> operation, std::function<void(IAssetBundle&)> onUpdate) {
  // An error ends the wait even while the operation is in progress, so the caller has to look at
  // Error() afterwards. The final state isn't passed to onUpdate.
  for (; operation->InProgress() && operation->Error().empty(); co_await engine::NextFrame())
    engine::Fire(onUpdate, *operation);
}

}  // namespace framework

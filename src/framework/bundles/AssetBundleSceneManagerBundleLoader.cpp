/*
 * Loads a set of bundles together, shows their common progress and gives them back together. Add
 * collects the bundles; LoadAndRetain notes which ones are missing from the cache, retains those
 * added and updates the bar each frame until all have loaded or failed. Dependencies count towards
 * the progress but aren't retained here.
 */
#include "AssetBundleSceneManagerBundleLoader.h"

#include <algorithm>

#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

static int64_t Sum(const AssetBundleSceneManagerBundleLoader::Bundles& bundles,
                   int64_t (ILoadProgress::*count)() const) {
  int64_t sum = 0;
  // A bundle that has gone counts as 0, so a sum can fall while the bundles load.
  for (const auto& bundle : bundles) sum += bundle ? (bundle.Get()->*count)() : 0;
  return sum;
}

AssetBundleSceneManagerBundleLoader::AssetBundleSceneManagerBundleLoader(
    engine::Ref<IProgressBar> progressBar, engine::Ref<IAssetBundleManager> assetBundleManager)
    : _progressBar(std::move(progressBar)), _assetBundleManager(std::move(assetBundleManager)) {}

void AssetBundleSceneManagerBundleLoader::Add(const std::string& bundleName) {
  const auto bundle = AssetBundleManagerExtension::GetBundle(_assetBundleManager, bundleName);
  if (!bundle) {
    Log::Error("Bundle not found: {0}", bundleName);
    throw ArgumentError("Bundle not found: " + bundleName, "bundleName");
  }
  // Kept once however often it is added, so that LoadAndRetain and Unload each reach it once.
  if (!std::ranges::count(_progresses, bundle)) _progresses.push_back(bundle);
}

engine::Task<> AssetBundleSceneManagerBundleLoader::LoadAndRetain(bool loadParallel) {
  // Must come before the loading, because a bundle that is cached by then would drop out of the
  // total.
  FindOutWhatIsMissing();
  _isRetained = true;
  for (const auto& bundle : _progresses) bundle->LoadAndRetain(nullptr, loadParallel);
  // If everything is complete already, no frame is waited for. The update after the loop shows the
  // final state in either case.
  for (; !IsCompleted(); co_await engine::NextFrame()) UpdateProgressBar();
  UpdateProgressBar();
}

void AssetBundleSceneManagerBundleLoader::FindOutWhatIsMissing() {
  _progressesToFollow = _progresses;
  std::ranges::copy(Dependencies(), std::back_inserter(_progressesToFollow));
  std::erase_if(_progressesToFollow, [](const auto& bundle) { return bundle->IsBundleCached(); });
  _size = Sum(_progressesToFollow, &ILoadProgress::BundleSize);
}

void AssetBundleSceneManagerBundleLoader::UpdateProgressBar() const {
  if (!_progressBar) return;
  const int64_t downloaded = Downloaded();
  // With 300 and 100 bytes missing, 100 bytes downloaded give 0.25. If nothing was missing the
  // size is 0, and the bar shows 1 instead of dividing by it.
  _progressBar->SetProgress(_size > 0 ? float(downloaded) / float(_size) : 1, downloaded, _size, "");
}

void AssetBundleSceneManagerBundleLoader::Unload() {
  // The flag makes a second call harmless, such as the one from the destructor after an explicit
  // Unload, so no hold is given back twice.
  if (!std::exchange(_isRetained, false)) return;
  for (const auto& bundle : _progresses)
    if (bundle) bundle->Unload();
}

// Bundles go with their manager, also while they load; then they count as failed.
bool AssetBundleSceneManagerBundleLoader::IsCompleted() const {
  return std::ranges::all_of(_progresses,
                             [](const auto& bundle) { return !bundle || bundle->IsCompleted(); });
}
bool AssetBundleSceneManagerBundleLoader::HasErrors() const {
  return std::ranges::any_of(_progresses,
                             [](const auto& bundle) { return !bundle || !bundle->Error().empty(); });
}

int64_t AssetBundleSceneManagerBundleLoader::Downloaded() const {
  return Sum(_progressesToFollow, &ILoadProgress::BundleDownloaded);
}
int64_t AssetBundleSceneManagerBundleLoader::BundleSize() const {
  return Sum(_progresses, &ILoadProgress::BundleSize);
}
int64_t AssetBundleSceneManagerBundleLoader::BundleDownloaded() const {
  return Sum(_progresses, &ILoadProgress::BundleDownloaded);
}

AssetBundleSceneManagerBundleLoader::Bundles AssetBundleSceneManagerBundleLoader::Dependencies() const {
  Bundles dependencies;
  // Only dependencies outside the group are listed. If two added bundles need the same third one,
  // it appears once and its size isn't counted twice.
  for (const auto& bundle : _progresses)
    for (const auto& dependency : bundle->Dependencies())
      if (!std::ranges::count(_progresses, dependency) && !std::ranges::count(dependencies, dependency))
        dependencies.push_back(dependency);
  return dependencies;
}

}  // namespace framework

/*
 * Downloads one bundle per loader, with the loaders of a world taking turns through a shared line
 * of bundle names. Start puts nothing in line if the bundle is cached or under way; otherwise
 * Download runs Load, which waits, loads and reports whether it finished. The loader passes itself
 * as the progress bar and forwards to whichever bar is set at that moment, so a bar can be
 * attached or swapped during the download.
 */
#include "SlotBundleLoader.h"

#include <algorithm>
#include <deque>

#include "BundlePreloading.h"
#include "engine/World.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/values/Errors.h"

namespace app {

namespace {

struct DownloadLine {
  // Shared, so that a place still waiting can take its name out of the same deque later.
  std::shared_ptr<std::deque<std::string>> names = std::make_shared<std::deque<std::string>>();
};
const engine::PerWorld<DownloadLine> line;

// However a download ends, the next one has its turn.
class PlaceInLine {
 public:
  explicit PlaceInLine(std::string name) : _name(std::move(name)) { _names->push_back(_name); }
  PlaceInLine(const PlaceInLine&) = delete;
  ~PlaceInLine() { std::erase(*_names, _name); }
  // An empty line counts as a turn, which is how ClearQueue releases the waiting. With "a" and "b"
  // in line, "b" waits until "a" is erased; after a clear, both may go.
  bool IsFirst() const { return _names->empty() || _names->front() == _name; }

 private:
  const std::string _name;
  const std::shared_ptr<std::deque<std::string>> _names = line->names;
};

}  // namespace

void SlotBundleLoader::ClearQueue() { line->names->clear(); }

SlotBundleLoader::SlotBundleLoader(engine::Ref<framework::IAssetBundleManager> assetBundleManager,
                                   std::string bundleName,
                                   engine::Ref<framework::IRequestStateListener> requestStateListener)
    : _assetBundleManager(std::move(assetBundleManager)),
      _bundleName(std::move(bundleName)),
      _requestStateListener(std::move(requestStateListener)) {
  if (!_assetBundleManager) throw framework::ArgumentNullError("assetBundleManager");
  if (_bundleName.empty()) throw framework::ArgumentError("Value cannot be null or empty.", "bundleName");
}

engine::Ref<framework::IAssetBundle> SlotBundleLoader::Bundle() const {
  // Before the manager is ready there is no bundle to ask, so both loaded checks answer false.
  if (!_assetBundleManager || !_assetBundleManager->IsInitialized()) return nullptr;
  return framework::AssetBundleManagerExtension::GetBundle(_assetBundleManager, _bundleName);
}
bool SlotBundleLoader::InProgress() const {
  // The line is searched by name, so a second loader of the same bundle also counts as in
  // progress.
  return _download.IsRunning() || std::ranges::count(*line->names, _bundleName) > 0;
}
bool SlotBundleLoader::IsLoaded() const {
  const auto bundle = Bundle();
  return bundle && bundle->IsBundleCached();
}
bool SlotBundleLoader::IsThisBundleLoaded() const {
  const auto bundle = Bundle();
  return bundle && bundle->IsThisBundleCached();
}

void SlotBundleLoader::Start(engine::Ref<framework::IRequestStateListener> listener) {
  if (!InProgress() && !IsLoaded()) _download = _tasks.Run(Download(std::move(listener)));
}

engine::Task<> SlotBundleLoader::Download(engine::Ref<framework::IRequestStateListener> listener) {
  if (!co_await Load(std::move(listener))) co_return;
  // Load has already given up its place; dropping the handle too lets listeners of OnLoadComplete
  // find this loader idle. A cancelled download returns earlier and fires nothing.
  _download = {};
  OnLoadComplete.Fire();
}

// False when the progress bar cancelled it.
engine::Task<bool> SlotBundleLoader::Load(engine::Ref<framework::IRequestStateListener> listener) {
  // Held until the coroutine ends, by whatever way, since its destructor lets the next loader
  // begin.
  const PlaceInLine place(_bundleName);
  co_await engine::Until([&place] { return place.IsFirst(); });
  const auto preloader = BundlePreloading::MakePreloader(_bundleName);
  const engine::TaskHandle loading = framework::AssetBundlePreloaderExtension::StartLoadWithProgressBar(
      preloader, framework::CoroutineHelper::Instance(), this, nullptr, listener);
  // Fires when the turn has come, not when the loader joins the line.
  OnLoadStart.Fire();
  co_await loading;
  co_return preloader->IsDone();
}

bool SlotBundleLoader::IsOperationCancelled() const {
  // Without a bar nobody can cancel, so quiet downloads run on.
  return _progressBar && _progressBar->IsOperationCancelled();
}
void SlotBundleLoader::SetProgress(float progress, int64_t count, int64_t amount,
                                   std::string_view operationName) {
  if (_progressBar) _progressBar->SetProgress(progress, count, amount, operationName);
}

}  // namespace app

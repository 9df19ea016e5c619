/*
 * Downloads a set of bundles side by side, each by its own task, within limits on bytes and on
 * tasks at a time. StartLoad() begins with the largest, and a task that ends without a network
 * error lets it begin more. Update(), called each frame, pauses the running tasks when no bytes
 * arrive for too long, and starts paused ones again once there is internet. Load() drives all this
 * for a progress bar and a listener until the download is complete or cancelled.
 */
#include "AssetBundlePreloader.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/log/DebugUtils.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

static double Now() { return engine::World::Current().Now().real; }

class AssetBundlePreloader::AssetBundleDownloadTask {
 public:
  using OnComplete = std::function<void(const AssetBundleDownloadTask&)>;
  AssetBundleDownloadTask(const IAssetBundleManager& manager, engine::Ref<IAssetBundle> bundle,
                          OnComplete onComplete)
      : _manager(&manager), _bundle(std::move(bundle)), _onComplete(std::move(onComplete)) {
    // The size has to be known before the download, since the preloader adds up the sizes and
    // sorts by them.
    FindSource();
  }

  int64_t ContentLength() const { return int64_t(_source.size); }
  int64_t BytesDownloaded() const { return _request ? int64_t(_request->DownloadedBytes()) : 0; }
  bool InProgress() const { return _request && _request->InProgress(); }
  bool HasNetworkErrors() const { return _request && _request->IsNetworkError(); }
  bool IsDoneWithoutErrors() const { return _request && _request->IsDone() && _request->Error().empty(); }
  bool IsPaused() const { return _isPaused; }
  bool CanStart() const { return !_request || (!_request->InProgress() && !_request->IsDone()); }
  // After an error _nextTry lies ahead; Pause() itself sets none.
  bool CanRestart() const { return _isPaused && Now() >= _nextTry; }

  void StartLoad() {
    if (InProgress()) throw InvalidOperationError("Download already started");
    _isPaused = false;
    FindSource();
    DebugUtils::Log("+ " + _source.address);
    _request = EngineBundleDownloadRequest::StartLoad(_source);
    _completed = _request->OnCompleted.Connect([this] { Completed(); });
  }
  void Pause() {
    // Needs a request, so Update() calls this only for tasks in progress.
    _request->Abort();
    engine::BundleCache::EndDownload(_source);  // whoever shares it would keep the dead connection
    _isPaused = true;
  }
  void Abort() {
    if (_request) _request->Abort();
  }

 private:
  // The server may have another version since the last try.
  void FindSource() {
    // If the manager or the bundle is gone, the last known source stays.
    if (_manager && _bundle) _source = _bundle->Info().At(_manager->BuildUrlForBundle(*_bundle));
  }
  void Completed() {
    const std::string error = _request->Error();
    DebugUtils::Log("- " + _source.address + (error.empty() ? "" : " :" + error));
    if (!error.empty()) {
      // A connection may be back at once. What the server has wrong would only be fetched in vain.
      constexpr double shortestPause = 1, longestPause = 15;  // seconds; a player may wait for it
      // Server errors in a row give pauses of 1, 2, 4, 8 and then 15 seconds, as _pause starts at
      // 0 and is clamped up to 1. A broken connection sets it back to 1.
      _pause =
          _request->IsNetworkError() ? shortestPause : std::clamp(_pause * 2, shortestPause, longestPause);
      Log::Trace("Bundle preload error: {0}", error);
      _isPaused = true;
      _nextTry = Now() + _pause;
    }
    // Comes last: the preloader may answer with its StartLoad(), which looks at every task, this
    // one too.
    _onComplete(*this);
  }

  const engine::Ref<const IAssetBundleManager> _manager;
  const engine::Ref<IAssetBundle> _bundle;
  engine::BundleSource _source;
  const OnComplete _onComplete;
  bool _isPaused = false;
  double _nextTry = 0, _pause = 0;
  std::unique_ptr<EngineBundleDownloadRequest> _request;
  engine::Connection _completed;
};

AssetBundlePreloader::AssetBundlePreloader(
    const IAssetBundleManager& assetBundleManager,
    const std::vector<engine::Ref<IAssetBundle>>& bundlesToDownload,
    std::shared_ptr<const IInternetAvailabilityService> internetAvailabilityService,
    double allowedDataFlowPause)
    : _internetAvailabilityService(std::move(internetAvailabilityService)),
      _allowedDataFlowPause(allowedDataFlowPause),
      _maximumSimultaneousTasks(std::min(2 * engine::Device::Facts().processorCount + 2, 10)) {
  // Without tasks IsDone() would be true from the start, as all_of is for an empty range.
  if (bundlesToDownload.empty()) throw ArgumentError("Nothing to download", "bundlesToDownload");
  for (const auto& bundle : bundlesToDownload) {
    const int64_t size = bundle->Info().size;
    _contentLength += size;
    _maximumBytesInBatch = std::max(_maximumBytesInBatch, 2 * size);
    _tasks.push_back(std::make_unique<AssetBundleDownloadTask>(
        assetBundleManager, bundle, [this](const AssetBundleDownloadTask& task) { TaskCompleted(task); }));
  }
}

// Stands here because the type of the tasks is complete only in this file, and unique_ptr needs
// that to delete them.
AssetBundlePreloader::~AssetBundlePreloader() = default;

int64_t AssetBundlePreloader::BytesDownloaded() const {
  int64_t bytes = 0;
  for (const auto& task : _tasks) bytes += task->BytesDownloaded();
  return bytes;
}

bool AssetBundlePreloader::HasNetworkErrors() const {
  return std::ranges::any_of(_tasks, [](const auto& task) { return task->HasNetworkErrors(); });
}
bool AssetBundlePreloader::IsDone() const {
  return std::ranges::all_of(_tasks, [](const auto& task) { return task->IsDoneWithoutErrors(); });
}
bool AssetBundlePreloader::InProgress() const {
  return std::ranges::any_of(_tasks, [](const auto& task) { return task->InProgress(); });
}
bool AssetBundlePreloader::HasPausedTasks() const {
  return std::ranges::any_of(_tasks, [](const auto& task) { return task->IsPaused(); });
}

void AssetBundlePreloader::StartLoad() {
  RequireNotDisposed();
  int64_t bytesInBatch = 0;
  int freeSlots = _maximumSimultaneousTasks;
  std::vector<AssetBundleDownloadTask*> waiting;
  // Running tasks take their share of bytes and slots first, since this is called again while
  // others still load.
  for (const auto& task : _tasks) {
    if (task->CanStart()) waiting.push_back(task.get());
    if (!task->InProgress()) continue;
    bytesInBatch += task->ContentLength();
    --freeSlots;
  }
  std::ranges::stable_sort(waiting, std::greater(), &AssetBundleDownloadTask::ContentLength);
  for (auto* task : waiting) {
    // The bytes are compared before the next task is added, so one task can pass the limit. Four
    // bundles of 30 have a limit of 60, twice the largest, and three of them start, as 60 isn't
    // above 60.
    if (bytesInBatch > _maximumBytesInBatch || --freeSlots <= 0) break;
    bytesInBatch += task->ContentLength();
    task->StartLoad();
  }
}

void AssetBundlePreloader::TaskCompleted(const AssetBundleDownloadTask& task) {
  // After a network error nothing new begins here; the restart is left to Update(). Once disposed,
  // StartLoad() would throw.
  if (!task.HasNetworkErrors() && !_isDisposed) StartLoad();
}

AssetBundlePreloaderState AssetBundlePreloader::Update() {
  using enum AssetBundlePreloaderState;
  // Paused tasks are restarted from here only when no other task runs any more.
  if (InProgress()) {
    if (!HasDataFlowStopped()) return DownloadInProgress;
    for (const auto& task : _tasks)
      if (task->InProgress()) task->Pause();
    _lastKnownDownloadedBytes.reset();
    return PausedWaitingForInternet;
  }
  if (IsDone()) return AllTaskCompleted;
  if (!HasPausedTasks()) return WaitingForStartDownload;
  if (!_internetAvailabilityService->InternetAvailable()) return PausedWaitingForInternet;
  RestartPausedOrTasksWithError();
  // Said even if every paused task still waits for its _nextTry.
  return DownloadInProgress;
}

bool AssetBundlePreloader::HasDataFlowStopped() {
  const int64_t bytes = BytesDownloaded();
  // An empty _lastKnownDownloadedBytes differs from any number, so the first look after a reset
  // starts the clock anew. If 10 seconds are allowed, a silence of exactly 10 still passes.
  if (std::exchange(_lastKnownDownloadedBytes, bytes) != bytes) _lastTimeWhenBytesChanged = Now();
  _silence = Now() - _lastTimeWhenBytesChanged;
  return _silence > _allowedDataFlowPause;
}

void AssetBundlePreloader::RestartPausedOrTasksWithError() {
  RequireNotDisposed();
  // Otherwise the time spent waiting would count as silence of the new downloads.
  _lastKnownDownloadedBytes.reset();
  bool restarts = false;  // asked each frame
  for (const auto& task : _tasks)
    if (task->CanRestart()) {
      Log::Trace("RestartPausedOrTasksWithError");
      restarts = true;
      task->StartLoad();
    }
  // Half of it will do: of those who share a download, the least patient ends it for all.
  constexpr double longestPause = 60;
  // The silence is taken and set to 0 only when something restarts, so one silence lengthens the
  // pause once: 10 seconds become 20, then 40, then 60.
  if (restarts && std::exchange(_silence, 0) > _allowedDataFlowPause / 2)
    _allowedDataFlowPause = std::min(2 * _allowedDataFlowPause, longestPause);
}

void AssetBundlePreloader::Dispose() {
  // The tasks are kept, so the byte counts can still be read, while starting or restarting throws
  // from now on.
  for (const auto& task : _tasks) task->Abort();
  _isDisposed = true;
}

void AssetBundlePreloader::RequireNotDisposed() const {
  if (_isDisposed) throw DisposedError("AssetBundlePreloader");
}

namespace {

// A request that its listener sees, until it ends in whatever way.
class ListenedRequest {
 public:
  ListenedRequest(engine::Ref<IRequestStateListener> listener, std::string tag)
      : _listener(std::move(listener)), _tag(std::move(tag)) {
    if (_listener) _listener->OnBeginRequest(_tag, "");
  }
  ListenedRequest(const ListenedRequest&) = delete;
  ~ListenedRequest() {
    // Reached too when Load() returns early or its coroutine is destroyed, so that the end is told
    // then as well.
    engine::World::Current().Guard([this] { End(); });
  }

  void ShowProgress(float progress) const {
    if (_listener) _listener->OnRequestProgress(_tag, progress);
  }
  void End() {
    // The listener is cleared before it is called, so a second End(), as from the destructor, does
    // nothing.
    if (const auto listener = std::exchange(_listener, nullptr)) listener->OnEndRequest(_tag, "");
  }

 private:
  engine::Ref<IRequestStateListener> _listener;
  const std::string _tag;
};

}  // namespace

// The arguments are taken by value because the coroutine outlives the call that made it; the
// shared_ptr keeps the preloader alive meanwhile.
static engine::Task<> Load(std::shared_ptr<IAssetBundlePreloader> preloader, engine::Ref<IProgressBar> bar,
                           std::function<void()> onComplete, engine::Ref<IRequestStateListener> listener) {
  using enum AssetBundlePreloaderState;
  ListenedRequest request(
      listener, AssetBundlePreloaderExtension::TaskPrefix + StringConverter::ToString(DateTime::Now()));
  preloader->StartLoad();
  const int64_t length = preloader->ContentLength();
  // No byte count is -1, so the first round shows its progress even at 0 bytes.
  int64_t lastBytes = -1;
  for (auto state = None; state != AllTaskCompleted; co_await engine::NextFrame()) {
    if (state == Disposed) co_return;
    // Cancelling skips onComplete, and the listener hears of the end from the destructor of
    // request. If the bar is gone, the download goes on without it.
    if (bar && bar->IsOperationCancelled()) co_return preloader->Dispose();
    const int64_t bytes = preloader->BytesDownloaded();
    if (std::exchange(lastBytes, bytes) != bytes) {
      const float progress = length > 0 ? float(bytes) / float(length) : 1;
      if (bar) bar->SetProgress(progress, bytes, length, "");
      request.ShowProgress(progress);
    }
    state = preloader->Update();
  }
  // Told before onComplete runs; the destructor would do so only afterwards.
  request.End();
  engine::Fire(onComplete);
}

engine::TaskHandle AssetBundlePreloaderExtension::StartLoadWithProgressBar(
    std::shared_ptr<IAssetBundlePreloader> preloader, engine::Component& behaviour,
    engine::Ref<IProgressBar> dataLoadingProgressBar, std::function<void()> onComplete,
    engine::Ref<IRequestStateListener> requestStateListener) {
  if (!dataLoadingProgressBar) throw ArgumentNullError("dataLoadingProgressBar");
  return behaviour.Run(Load(std::move(preloader), std::move(dataLoadingProgressBar), std::move(onComplete),
                            std::move(requestStateListener)));
}

}  // namespace framework

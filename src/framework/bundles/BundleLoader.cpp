/*
 * Loads one bundle through the cache and mounts its content under the bundle's name. Load waits
 * for its turn and calls CoreLoad, which repeats LoadFromServer for as long as the error policy
 * wants another try. Each coroutine notes _cycle at its start and compares it after waiting; Reset
 * raises the number, so an outdated load leaves the state to its successor. A finished load, good
 * or failed, stays finished until Reset, and calling Load again before that does nothing.
 */
#include "BundleLoader.h"

#include <cmath>

#include "engine/World.h"
#include "framework/backend/PlatformNetwork.h"
#include "framework/backend/WWWErrorByResponce.h"
#include "framework/backend/WebRequest.h"
#include "framework/log/Log.h"

namespace framework {

namespace {

// Held by the load whose turn it is, for as long as it runs.
struct Turn {};
// Only watches the turn. The owner is the local pointer in Load, so the turn becomes free when
// that load ends, however it ends.
const engine::PerWorld<std::weak_ptr<Turn>> currentTurn;

std::shared_ptr<Turn> TryTakeTurn() {
  if (!currentTurn->expired()) return nullptr;
  auto turn = std::make_shared<Turn>();
  *currentTurn = turn;
  return turn;
}

}  // namespace

static double Now() { return engine::World::Current().Now().real; }

BundleLoader::BundleLoader(engine::BundleSource source, std::string bundleName,
                           std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy)
    : _source(std::move(source)),
      _bundleName(std::move(bundleName)),
      _errorHandlingPolicy(std::move(errorHandlingPolicy)) {}

BundleLoader::~BundleLoader() {
  if (_loadState != LoadState::NotLoaded) Reset();
}

bool BundleLoader::IsBundleCached() const {
  return AssetBundle() || engine::BundleCache::IsCached(_source.address, _source.hash);
}

const engine::Content* BundleLoader::AssetBundle() const {
  if (_loadState != LoadState::Loaded) return nullptr;
  return engine::World::Current().assets.Mounted(_bundleName);
}

int64_t BundleLoader::Downloaded() const {
  if (_loadState == LoadState::Loaded) return OverallSize();
  if (!_www.IsRunning()) return 0;
  // Reading the progress has a side effect: the policy hears of it only when somebody asks. A size
  // of 2000 at a progress of 0.25 gives 500.
  _errorHandlingPolicy->OnRequestProgress(_source.address, _progress);
  return std::llrint(_progress * float(OverallSize()));
}

engine::Task<> BundleLoader::Load(bool loadParallel) {
  const unsigned cycle = _cycle;
  const auto isOver = [this, cycle] { return IsCompleted() || cycle != _cycle; };
  std::shared_ptr<Turn> turn;
  // A second caller doesn't load again but waits for the running load to be over. Parallel and
  // cached loads go ahead without a turn; TryTakeTurn comes last in the condition so that a turn
  // is taken only when one is needed.
  co_await engine::Until([&] {
    if (isOver()) return true;
    if (_loadingStarted) return false;
    return loadParallel || IsBundleCached() || (turn = TryTakeTurn());
  });
  if (isOver()) co_return;
  _loadingStarted = true;
  try {
    co_await CoreLoad();
  } catch (const std::exception& error) {  // of whoever watches; nobody may wait for ever
    engine::World::Current().ReportError();
    // A watcher may throw after the bundle was mounted or after a reset; then the state is already
    // settled and must not become an error.
    if (!isOver()) Fail(error.what());
  }
}

engine::Task<> BundleLoader::CoreLoad() {
  for (const unsigned cycle = _cycle; cycle == _cycle;) {
    const std::string error = co_await LoadFromServer();
    if (cycle != _cycle || error.empty()) co_return;
    WriteWWWError(error);
    const bool again = _errorHandlingPolicy->OnBundleDownloadError(_source.address, error);
    // The policy's callback may have reset this loader, so the cycle is compared again before the
    // state is touched.
    if (cycle != _cycle) co_return;
    if (!again) co_return Fail(error);
    // During the pause the loader is neither in progress nor completed, so those waiting in Load
    // keep waiting. _loadingStarted remains true and keeps them from starting a load of their own.
    _loadState = LoadState::NotLoaded;
    const double nextTry = Now() + _errorHandlingPolicy->GetSecondsToWaitBeforeNextTry();
    co_await engine::Until([&] { return cycle != _cycle || Now() >= nextTry; });
  }
}

void BundleLoader::Fail(const std::string& error) {
  _loadState = LoadState::Error;
  _error = error;
}

// Gives the reason of a failure.
engine::Task<std::string> BundleLoader::LoadFromServer() {
  const unsigned cycle = _cycle;
  // A copy, because SetSource may change _source while this waits; the policy then hears of the
  // same address at the beginning and the end.
  const engine::BundleSource source = _source;
  // Starts out as a failure, so a download that was stopped or never begun still reports an error.
  // Download overwrites it with the real reply.
  const auto reply = std::make_shared<engine::HttpReply>(engine::HttpReply{.error = "Request aborted"});
  _loadState = LoadState::Loading;
  _errorHandlingPolicy->OnBeginRequest(source.address);
  // Names the base class on purpose: an override may count files outside the engine's cache, but
  // this path needs the network unless the cache itself has the bundle.
  if (!BundleLoader::IsBundleCached()) co_await WaitForInternet();
  if (cycle == _cycle) {
    Log::Trace("Load bundle: {0},{1}", _bundleName, source.address);
    _www = _tasks.Run(Download(source, reply));
    co_await _www;
  }
  if (cycle == _cycle && reply->IsGood()) {
    if (auto content = engine::BundleCache::Open(source.address, source.hash))
      Finish(std::move(content));
    else
      reply->error = "The bundle was lost on the disk";
  }
  if (!reply->error.empty()) Log::Trace("Load bundle: {0} FAILED! Error: {1}", _bundleName, reply->error);
  _errorHandlingPolicy->OnEndRequest(source.address, reply->error);
  co_return reply->error;
}

engine::Task<> BundleLoader::WaitForInternet() {
  if (Platform::HasInternetConnection()) co_return;
  _errorHandlingPolicy->OnWaitInternetStart();
  co_await Platform::WaitForInternetConnection();
  _errorHandlingPolicy->OnWaitInternetEnd();
}

// A task of its own, so that a reset can stop it.
engine::Task<> BundleLoader::Download(engine::BundleSource source, std::shared_ptr<engine::HttpReply> reply) {
  _progress = 0;
  *reply = co_await WebRequest::GetAssetBundle(
      source, [this](const engine::BundleDownload& download) { _progress = float(download.Progress()); });
}

void BundleLoader::Finish(std::unique_ptr<engine::Content> content) {
  engine::World::Current().assets.Mount(_bundleName, std::move(content));
  _loadState = LoadState::Loaded;
  Log::Trace("Bundle loaded: {0}", _bundleName);
}

void BundleLoader::Reset() {
  Log::Trace("[ABM] Reset and Unload {0}", _bundleName);
  // Raised before the download is stopped, so that whatever resumes because of the stop already
  // sees itself as outdated.
  ++_cycle;
  _loadingStarted = false;
  _www.Stop();
  // Content is mounted only by Finish, which sets Loaded right after, so in other states there is
  // nothing to unmount.
  if (_loadState == LoadState::Loaded) engine::World::Current().assets.Unmount(_bundleName);
  _loadState = LoadState::NotLoaded;
  _error.clear();
}

void BundleLoader::WriteWWWError(const std::string& wwwError) {
  Log::Trace(wwwError);
  Log::Error("[unimportant][BundleLoader] www error: " + WWWErrorByResponce::GetWWWErrorCommonText(wwwError));
}

}  // namespace framework

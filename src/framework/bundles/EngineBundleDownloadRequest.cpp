/*
 * Wraps a download into the bundle cache and fires OnCompleted after it has ended.
 */
#include "EngineBundleDownloadRequest.h"

namespace framework {

std::unique_ptr<EngineBundleDownloadRequest> EngineBundleDownloadRequest::StartLoad(
    const engine::BundleSource& source) {
  std::unique_ptr<EngineBundleDownloadRequest> request(new EngineBundleDownloadRequest(source));
  request->_tasks.Run(request->Report());
  return request;
}

EngineBundleDownloadRequest::EngineBundleDownloadRequest(const engine::BundleSource& source)
    : _size(source.size), _download(engine::BundleCache::Download(source)) {}

engine::Task<> EngineBundleDownloadRequest::Report() {
  // Leaves the caller of StartLoad a frame to subscribe to OnCompleted, even if the download ends
  // at once.
  co_await engine::NextFrame();
  co_await _download;
  OnCompleted.Fire();
}

uint64_t EngineBundleDownloadRequest::DownloadedBytes() const {
  if (!IsDone()) return _download.DownloadedBytes();
  return HasError() ? 0 : _size;
}

void EngineBundleDownloadRequest::Abort() {
  if (IsDone()) return;
  _isAborted = true;
  // Stops Report before the download is aborted, so OnCompleted doesn't fire for an aborted
  // request.
  _tasks.StopAll();
  _download.Abort();
}

}  // namespace framework

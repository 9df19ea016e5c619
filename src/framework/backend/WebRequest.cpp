/*
 * Downloads a bundle frame by frame and returns its reply. If a timeout is set, a watchdog
 * compares the byte count in each frame and ends the wait with an error once the count has stood
 * still too long.
 */
#include "WebRequest.h"

#include "engine/Event.h"
#include "engine/World.h"
#include "framework/values/Errors.h"

namespace framework {

static double Now() { return engine::World::Current().Now().real; }

WebRequestWatchdog::WebRequestWatchdog(double secondsTimeout) : _secondsTimeout(secondsTimeout) {
  if (secondsTimeout <= 0) throw OutOfRangeError("Not a time to wait", "secondsTimeout");
}

bool WebRequestWatchdog::IsStalled(double progress) {
  // Progress of a new value restarts the clock. The first call does so too, since _progress begins
  // at -1, which no byte count equals. With a timeout of 10, a count that last changed at second 3
  // is stalled from second 13.
  if (std::exchange(_progress, progress) != progress) _since = Now();
  return Now() - _since >= _secondsTimeout;
}

static const engine::PerWorld<double> secondsTimeout;
void WebRequest::SetSecondsTimeout(double seconds) { *secondsTimeout = seconds; }

engine::Task<engine::HttpReply> WebRequest::GetAssetBundle(
    engine::BundleSource source, std::function<void(const engine::BundleDownload&)> onProgress) {
  engine::BundleDownload download = engine::BundleCache::Download(source);
  std::optional<WebRequestWatchdog> watchdog;
  if (*secondsTimeout > 0) watchdog.emplace(*secondsTimeout);
  while (!download.IsDone()) {
    if (watchdog && watchdog->IsStalled(double(download.DownloadedBytes())))
      co_return engine::HttpReply{.error = WebRequestWatchdog::WATCHDOG_DETECTED_TIMEOUT};
    Fire(onProgress, download);
    co_await engine::NextFrame();
  }
  co_return download.Reply();
}

}  // namespace framework

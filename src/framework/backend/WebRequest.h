#pragma once

#include <functional>

#include "engine/Task.h"
#include "engine/platform/BundleCache.h"

namespace framework {

// Notices a download that no longer moves.
class WebRequestWatchdog {
 public:
  static constexpr auto WATCHDOG_DETECTED_TIMEOUT = "Watchdog detected timeout";

  explicit WebRequestWatchdog(double secondsTimeout);
  // To be told the progress often; true once the download has stood still for too long.
  bool IsStalled(double progress);

 private:
  double _secondsTimeout;
  double _progress = -1;
  double _since = 0;
};

// How the game loads bundles from the network.
class WebRequest {
 public:
  // A download that stands still for so many seconds is given up; 0 never does that.
  static void SetSecondsTimeout(double seconds);

  // Brings a bundle into the cache. Each frame the callback sees how far the download is.
  static engine::Task<engine::HttpReply> GetAssetBundle(
      engine::BundleSource source, std::function<void(const engine::BundleDownload&)> onProgress = nullptr);
};

}  // namespace framework

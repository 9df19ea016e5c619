#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "AbstractProgressBar.h"
#include "EngineBundleDownloadRequest.h"
#include "IAssetBundleManager.h"
#include "framework/backend/PlatformNetwork.h"
#include "framework/backend/RequestStateListener.h"

namespace framework {

enum class AssetBundlePreloaderState {
  None,
  WaitingForStartDownload,
  DownloadInProgress,
  PausedWaitingForInternet,
  AllTaskCompleted,
  Disposed
};

// Downloads bundles into the cache, so that they load quickly later. Dropping it ends that.
class IAssetBundlePreloader {
 public:
  virtual ~IAssetBundlePreloader() = default;
  virtual int64_t BytesDownloaded() const = 0;
  virtual int64_t ContentLength() const = 0;
  virtual bool HasNetworkErrors() const = 0;
  virtual bool IsDone() const = 0;
  virtual bool InProgress() const = 0;
  virtual void StartLoad() = 0;
  virtual AssetBundlePreloaderState Update() = 0;  // to be called each frame
  virtual void Dispose() = 0;
};

// Downloads several bundles at a time, the largest first. When no bytes arrive for too long, or the
// connection breaks, the preloader waits and goes on by itself.
class AssetBundlePreloader : public engine::Object, public IAssetBundlePreloader {
 public:
  AssetBundlePreloader(const IAssetBundleManager& assetBundleManager,
                       const std::vector<engine::Ref<IAssetBundle>>& bundlesToDownload,
                       std::shared_ptr<const IInternetAvailabilityService> internetAvailabilityService,
                       double allowedDataFlowPause);
  ~AssetBundlePreloader() override;

  int64_t BytesDownloaded() const override;
  int64_t ContentLength() const override { return _contentLength; }
  bool HasNetworkErrors() const override;
  bool IsDone() const override;
  bool InProgress() const override;
  void StartLoad() override;
  AssetBundlePreloaderState Update() override;
  void Dispose() override;

  bool HasPausedTasks() const;
  void RestartPausedOrTasksWithError();

 private:
  // The download of one bundle.
  class AssetBundleDownloadTask;

  void TaskCompleted(const AssetBundleDownloadTask& task);
  bool HasDataFlowStopped();
  void RequireNotDisposed() const;

  std::vector<std::unique_ptr<AssetBundleDownloadTask>> _tasks;
  std::shared_ptr<const IInternetAvailabilityService> _internetAvailabilityService;
  double _allowedDataFlowPause;  // seconds; longer after each silence, since the server may be slow, not dead
  int64_t _contentLength = 0;
  int64_t _maximumBytesInBatch = 0;
  int _maximumSimultaneousTasks = 0;
  std::optional<int64_t> _lastKnownDownloadedBytes;
  double _lastTimeWhenBytesChanged = 0;
  double _silence = 0;  // seconds without bytes at the end of the last downloads
  bool _isDisposed = false;
};

namespace AssetBundlePreloaderExtension {

inline constexpr auto TaskPrefix = "bundlePreloadTask:";

// Shows the download on a progress bar until it is complete or the player cancels it. Only then, or when the
// component goes, does the listener hear of its end.
engine::TaskHandle StartLoadWithProgressBar(
    std::shared_ptr<IAssetBundlePreloader> preloader, engine::Component& behaviour,
    engine::Ref<IProgressBar> dataLoadingProgressBar, std::function<void()> onComplete,
    engine::Ref<IRequestStateListener> requestStateListener = nullptr);

}  // namespace AssetBundlePreloaderExtension

}  // namespace framework

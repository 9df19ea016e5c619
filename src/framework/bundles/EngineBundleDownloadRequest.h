#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/Event.h"
#include "engine/Task.h"
#include "engine/platform/BundleCache.h"

namespace framework {

// One download of a bundle into the cache. Dropping it aborts it.
class EngineBundleDownloadRequest : public engine::Object {
 public:
  static std::unique_ptr<EngineBundleDownloadRequest> StartLoad(const engine::BundleSource& source);

  bool InProgress() const { return !_isAborted && !_download.IsDone(); }
  bool IsDone() const { return !_isAborted && _download.IsDone(); }
  bool IsNetworkError() const { return HasError() && _download.Reply().status == 0; }
  bool IsHttpError() const { return HasError() && _download.Reply().status != 0; }  // or not the right file
  uint64_t DownloadedBytes() const;
  std::string Error() const { return HasError() ? _download.Reply().error : ""; }
  void Abort();

  engine::Event<> OnCompleted;  // in a later frame; not after an abort

 private:
  explicit EngineBundleDownloadRequest(const engine::BundleSource& source);
  bool HasError() const { return IsDone() && !_download.Reply().IsGood(); }
  engine::Task<> Report();

  const uint64_t _size;
  engine::BundleDownload _download;
  bool _isAborted = false;
  engine::Tasks _tasks;
};

}  // namespace framework

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "Http.h"
#include "engine/Assets.h"
#include "engine/Event.h"

namespace engine {

// A bundle on a server. Its path there names it, its hash the version: another server has the same.
struct BundleSource {
  std::string address;
  std::string hash;      // 32 hexadecimal digits; any other text counts as zeros
  uint64_t size = 0;     // of the right file; not checked when unknown
  std::string md5 = {};  // of the right file; not checked when unknown
};

struct SharedDownload;

// A bundle on its way into the cache. All who want the same one share the download; it is aborted when none
// is left. A task may await it.
class BundleDownload {
 public:
  BundleDownload() = default;
  BundleDownload(BundleDownload&&) = default;
  BundleDownload& operator=(BundleDownload&& other) noexcept;
  ~BundleDownload() { Abort(); }

  bool IsDone() const;
  const HttpReply& Reply() const;  // without a body
  double Progress() const;
  uint64_t DownloadedBytes() const;
  void Abort();

  auto operator co_await() const {
    return Until([share = _share] { return !share || IsDone(*share); });
  }

 private:
  friend class BundleCache;
  using Share = std::shared_ptr<SharedDownload>;  // empty once it was aborted

  explicit BundleDownload(Share download) : _share(std::make_shared<Share>(std::move(download))) {}
  static bool IsDone(const Share& share);

  std::shared_ptr<Share> _share;
};

// Downloaded bundles, kept on the disk for the next time. Only whole and right ones get in.
//
//   BundleDownload download = BundleCache::Download(lobby);  // at once, if it is there already
//   co_await download;
//   if (download.Reply().IsGood()) world.assets.Mount("lobby", BundleCache::Open(lobby.address, lobby.hash));
class BundleCache {
 public:
  static bool IsReady();
  static bool IsCached(std::string_view address, std::string_view hash);
  static BundleDownload Download(const BundleSource& source);
  // For all who share it, as a failure: the server is silent.
  static void EndDownload(const BundleSource& source);
  // None when the bundle isn't there. A bundle that the disk damaged is dropped.
  static std::unique_ptr<Content> Open(std::string_view address, std::string_view hash);

  static void SetExpiry(double secondsSinceLastUse);
  // The bundles used longest ago make room; the newest always stays.
  static void SetLargestSize(uint64_t bytes);
  static uint64_t BytesUsed();
  static bool IsDiskFull();  // the last large download has found no room
  // A server has answered with something else than the bundle: it may have another version by now.
  static Event<>& OnRefused();
  static bool Clear();  // false if a file couldn't be deleted
};

}  // namespace engine

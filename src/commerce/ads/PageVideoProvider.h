#pragma once

#include "IVideoAdProvider.h"
#include "engine/Event.h"

namespace commerce {

// Hears from the page of the social network in which a web build of the game runs. The page shows its videos
// by itself, and calls these by their names.
class VideoPageReceiver : public engine::Component {
 public:
  // The page looks for it by this name: "VKVideoGOReceiver".
  static VideoPageReceiver& Named(const std::string& name);

  void OnComplete() { Tell(AdKind::Rewarded, true); }
  void OnSkip() { Tell(AdKind::Rewarded, false); }
  void OnSkipOrFail() { Tell(AdKind::Rewarded, false); }
  void OnCompleteInterstitial() { Tell(AdKind::Interstitial, true); }
  void OnInterstitialFail(const std::string& error);
  DESCRIBE(VideoPageReceiver, (Component), OnComplete, OnSkip, OnSkipOrFail, OnCompleteInterstitial,
           OnInterstitialFail)

  engine::Event<AdKind, bool> Ended;

 private:
  void Tell(AdKind kind, bool isWatched);
};

// The videos of such a page, "VKVideo" or "OKVideo". They never count as ready, for only the page knows.
class PageVideoProvider : public IVideoAdProvider {
 public:
  PageVideoProvider(std::string providerId, AdKind kind) : _providerId(std::move(providerId)), _kind(kind) {}

  std::string ProviderId() const override { return _providerId; }
  engine::Task<bool> DownloadAd() override { co_return true; }
  bool IsAdAvailable() const override { return false; }
  engine::Task<AdEnd> ShowAd() override;  // ends when the page says so

 private:
  const std::string _providerId;
  const AdKind _kind;
  bool _watchInProgress = false;
};

}  // namespace commerce

#pragma once

#include "IVideoAdProvider.h"

namespace commerce {

// A video of our own, in the place of a network's ad. The server lists it as "bk", the language of its
// players and its address: "bkenhttps://example.org/reef.mp4".
class BkAdProvider : public IVideoAdProvider {
 public:
  static bool IsEntry(std::string_view entry) { return entry.starts_with("bk"); }
  static bool SpeaksTo(std::string_view entry, std::string_view locale) {
    return entry.size() > 4 && IsEntry(entry) && entry.substr(2, 2) == locale;
  }

  BkAdProvider(std::string_view entry, std::string file);

  std::string ProviderId() const override { return "bk"; }
  engine::Task<bool> DownloadAd() override;  // not for beginners
  bool IsAdAvailable() const override { return _isReady; }
  engine::Task<AdEnd> ShowAd() override;

 private:
  const std::string _videoUrl;
  const std::string _file;
  bool _isReady = false;
};

}  // namespace commerce

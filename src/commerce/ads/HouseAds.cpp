/*
 * Picks the videos in the player's language, downloads one of them and hands it out once. Use and
 * Take both start a download when nothing is ready, so a failed one is tried again at their next
 * call.
 */
#include "HouseAds.h"

#include "engine/World.h"
#include "framework/texts/Locale.h"

namespace commerce {

using namespace engine;

void HouseAds::Use(const std::vector<std::string>& entries) {
  if (!std::exchange(_isFilled, true))
    for (const std::string& entry : entries)
      if (BkAdProvider::SpeaksTo(entry, framework::Locale::CurrentLocale().locale))
        _videos.push_back(std::make_shared<BkAdProvider>(entry, _file));
  if (!IsReady()) Choose();
}

std::shared_ptr<BkAdProvider> HouseAds::Take() {
  if (IsReady()) {
    // With the list empty, Choose does nothing from now on.
    _videos.clear();
    return std::exchange(_chosen, nullptr);
  }
  Choose();
  return nullptr;
}

void HouseAds::Choose() {
  // A second download would write to the same file.
  if (_videos.empty() || _fetching.IsRunning()) return;
  _chosen = _videos[size_t(World::Current().random.Range(0, int(_videos.size())))];
  _fetching = _tasks.Run(Fetch());
}

Task<> HouseAds::Fetch() {
  const std::shared_ptr<BkAdProvider> video = _chosen;
  if (co_await video->DownloadAd()) World::Current().Raise(Ready);
}

}  // namespace commerce

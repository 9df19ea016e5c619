#include "MockVideoProvider.h"

#include "VideoOverlay.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;

Task<bool> MockVideoProvider::DownloadAd() {
  co_await Seconds(2);
  ChangeAvailability(true);
  co_return true;
}

Task<AdEnd> MockVideoProvider::ShowAd() {
  constexpr float length = 6;
  // Off before the show, so the next ad has to be loaded first.
  ChangeAvailability(false);
  co_await ShowVideoOverlay({.length = length, .leaveAfter = length});
  co_return AdEnd::Watched;
}

void MockVideoProvider::ChangeAvailability(bool available) {
  framework::Log::Trace("MOCK video provider, changed video availability to: {0}", available);
  _available = available;
}

}  // namespace commerce

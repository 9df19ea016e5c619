/*
 * Passes loading and showing on to the device's networks, and remembers whether an ad is loaded.
 */
#include "IVideoAdProvider.h"

namespace commerce {

using engine::Task;

Task<bool> NetworkAdProvider::DownloadAd() {
  _isLoaded = co_await IAdNetworks::Current().Load(_placement);
  co_return _isLoaded;
}

Task<AdEnd> NetworkAdProvider::ShowAd() {
  // Cleared first, so the ad isn't offered again while it runs.
  _isLoaded = false;
  co_return co_await IAdNetworks::Current().Show(_placement);
}

}  // namespace commerce

/*
 * Keeps one ad loaded from a list of providers and plays it, or a house video in its place.
 * KeepReady is a loop that runs as long as there are providers: it loads from the one at
 * _adUnitIndex, publishes it as _ready and sleeps until that ad is used up or replaced. ShowAd
 * runs beside it and steers it through _adUnitIndex and _isShowing.
 */
#include "AdUnit.h"

#include <algorithm>

#include "engine/During.h"
#include "engine/Finally.h"
#include "framework/log/Log.h"
#include "ui/sound/SlotGameAudioMixerController.h"

namespace commerce {

using namespace engine;
using framework::Log::Trace;

AdUnit::AdUnit(Habits habits, std::string houseVideo) : _habits(habits), _houseAds(std::move(houseVideo)) {
  _houseAd = _houseAds.Ready.Connect([this] { World::Current().Raise(OnVideoAvailableEvent); });
}

void AdUnit::UseProviders(std::vector<Provider> providers) {
  // The same list again must not disturb a search or send the index back to the first provider.
  if (providers == _providers) return;
  _providers = std::move(providers);
  // A ready ad outlives a new list that still names its provider, and the index follows it there.
  // Otherwise _ready is cleared, which also wakes KeepReady.
  const auto ready = std::ranges::find(_providers, _ready);
  _adUnitIndex = 0;
  if (_ready && ready != _providers.end())
    _adUnitIndex = size_t(ready - _providers.begin());
  else
    SetReady(nullptr);
  // The loop ends when it meets an empty list, so a later list has to start it again.
  if (!_keeping.IsRunning()) _keeping = _tasks.Run(KeepReady());
}

bool AdUnit::IsAdAvailable() const {
  if (_isShowing) return false;
  return (_ready && _ready->IsAdAvailable()) || (_habits.playsHouseAdsAlone && _houseAds.IsReady());
}

std::string AdUnit::CurrentProviderId() const {
  return _adUnitIndex < _providers.size() ? _providers[_adUnitIndex]->ProviderId() : "";
}

void AdUnit::SetReady(Provider provider) {
  // The exchange comes first, so this compares the old provider with the new one and raises the
  // event just for a real change.
  if (std::exchange(_ready, std::move(provider)) != _ready) World::Current().Raise(OnVideoAvailableEvent);
}

Task<> AdUnit::KeepReady() {
  while (!_providers.empty()) {
    if (_adUnitIndex >= _providers.size()) {
      Trace("No provider has an ad, cooldown...");
      _adUnitIndex = 0;
      // IsSearching is false during the rest, and listeners are told so by the event.
      const During resting(_isResting);
      World::Current().Raise(OnVideoAvailableEvent);
      co_await Seconds(COOLDOWN_TIME);
      continue;
    }
    const Provider provider = _providers[_adUnitIndex];
    if (!provider->IsAdAvailable()) co_await _tasks.Run(Download(provider));
    // The list may have changed meanwhile.
    if (_adUnitIndex >= _providers.size() || _providers[_adUnitIndex] != provider) continue;
    if (!provider->IsAdAvailable()) {
      ++_adUnitIndex;
      continue;
    }
    SetReady(provider);
    // Waiting for _isShowing to end lets ShowAd settle the index before the next download begins.
    co_await Until(
        [this, provider] { return _ready != provider || (!_isShowing && !provider->IsAdAvailable()); });
    if (_ready == provider) SetReady(nullptr);
  }
}

Task<> AdUnit::Download(Provider provider) {
  const bool isLoaded = co_await provider->DownloadAd();
  Trace("{0} {1}", provider->ProviderId(), isLoaded ? "has an ad" : "has no ad");
}

Task<AdEnd> AdUnit::ShowAd(Provider provider) {
  if (_isShowing) co_return AdEnd::NotShown;
  // The caller chose its provider before it waited for the server, and that ad may be gone by now.
  if (!provider || !provider->IsAdAvailable()) provider = _ready;
  if (!IsAdAvailable() && !(provider && provider->IsAdAvailable())) co_return AdEnd::NotShown;
  const During showing(_isShowing);
  const Ref<ui::SlotGameAudioMixerController> sound = app::ServiceProvider::audioMixerController.Find();
  if (sound) sound->Mute();
  const Finally unmute([sound] {
    if (sound) sound->UnMute();
  });

  // Taken even if the provider has an ad: a house video goes first. When none is there, this call
  // starts fetching one.
  std::shared_ptr<BkAdProvider> own = _houseAds.Take();
  AdEnd end = AdEnd::NotShown;
  try {
    if (own) end = co_await own->ShowAd();
    if (end == AdEnd::NotShown && provider && provider->IsAdAvailable()) {  // also for a video that is broken
      own = nullptr;
      end = co_await provider->ShowAd();
    }
  } catch (...) {
    World::Current().ReportError();
  }
  const bool isWatched = end == AdEnd::Watched;
  // A house video leaves the index alone, since it says nothing about the provider. An ad that the
  // player left counts as failed here, like one that threw.
  if (!own && isWatched && _habits.startsOverAfterShow) _adUnitIndex = 0;
  if (!own && !isWatched && _habits.skipsWhatFailed) ++_adUnitIndex;
  co_return end;
}

}  // namespace commerce

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "HouseAds.h"
#include "engine/Event.h"

namespace commerce {

// Keeps one ad ready. It asks its providers in their order until one has an ad, and begins anew a while after
// the last of them had none.
class AdUnit : public engine::Object {
 public:
  using Provider = std::shared_ptr<IVideoAdProvider>;
  static constexpr double COOLDOWN_TIME = 30;  // seconds

  // In what the networks differ.
  struct Habits {
    bool startsOverAfterShow = false;  // with the first provider; else the same one loads the next ad
    bool skipsWhatFailed = false;      // a provider whose ad couldn't be shown
    bool playsHouseAdsAlone = false;   // also while no provider has an ad
  };
  AdUnit(Habits habits, std::string houseVideo);  // the file for our own videos

  void UseProviders(std::vector<Provider> providers);
  const std::vector<Provider>& Providers() const { return _providers; }
  void UseHouseAds(const std::vector<std::string>& entries) { _houseAds.Use(entries); }

  bool IsAdAvailable() const;
  bool IsSearching() const {  // somebody may have one in a moment
    return !_providers.empty() && !_ready && !_isResting;
  }
  const Provider& ReadyProvider() const { return _ready; }     // none while none has an ad
  std::string CurrentProviderId() const;                       // of the one whose turn it is; may be empty
  // Shows the ad of this provider, or any other that is ready, and ends with it. The game is silent
  // meanwhile.
  engine::Task<AdEnd> ShowAd(Provider provider);
  engine::Event<> OnVideoAvailableEvent;  // it may have changed

 private:
  engine::Task<> KeepReady();
  static engine::Task<> Download(Provider provider);
  void SetReady(Provider provider);

  const Habits _habits;
  std::vector<Provider> _providers;
  size_t _adUnitIndex = 0;
  Provider _ready;
  HouseAds _houseAds;
  engine::Connection _houseAd;
  bool _isShowing = false, _isResting = false;
  engine::TaskHandle _keeping;
  engine::Tasks _tasks;
};

}  // namespace commerce

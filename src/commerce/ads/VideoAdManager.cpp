/*
 * Turns the server's lists of entries into providers for two ad units, rewarded and interstitial.
 * The network is chosen when the manager is built and stays, while UseConfig may bring new lists
 * later. Each entry goes through FindProvider, which keeps what MakeProvider made, so an entry
 * that returns in a later list gets the same provider, with its state. Entries that yield no
 * provider are left out, and the rest keep their order.
 */
#include "VideoAdManager.h"

#include <algorithm>

#include "PageVideoProvider.h"
#include "VideoAdSettings.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;
using framework::Log::Trace;

struct VideoAdManager::Network {
  std::string_view name;
  std::string_view prefix;  // of its entries in the server's lists, before the placement's id
  AdUnit::Habits rewarded, interstitial;
};

// Of several in one list, the first one here counts.
const VideoAdManager::Network* VideoAdManager::ChooseNetwork(const AdConfig& config) {
  // Static, since the manager keeps a pointer into it. AdMob has to stay last, because the last
  // one is also the choice when the list names no network.
  static constexpr Network networks[] = {
      {"YandexMobileAds",
       "YandexMobileAds:",
       {.playsHouseAdsAlone = true},
       {.startsOverAfterShow = true, .skipsWhatFailed = true}},
      {"MyTarget", "MyTarget", {}, {.startsOverAfterShow = true, .skipsWhatFailed = true}},
      {"AdMob", "AdMob:", {.startsOverAfterShow = true}, {.skipsWhatFailed = true}}};
  const Platform platform = Device::Facts().platform;
  if (platform != Platform::Android && platform != Platform::IPhone) return nullptr;
  const auto isListed = [&](const Network& network) {
    return std::ranges::any_of(config.providers,
                               [&](const auto& entry) { return entry.starts_with(network.name); });
  };
  const Network* listed = std::ranges::find_if(networks, isListed);
  return listed == std::end(networks) ? std::end(networks) - 1 : listed;
}

VideoAdManager::VideoAdManager(const AdConfig& config) : VideoAdManager(ChooseNetwork(config)) {
  Trace("AdManagerBuilder:Build {0}", _network ? _network->name : "VideoAdManager");
  UseConfig(config);
}

VideoAdManager::VideoAdManager(const Network* network)
    : _network(network),
      _rewarded(network ? network->rewarded : AdUnit::Habits(), "videos/rewarded.mp4"),
      _interstitial(network ? network->interstitial : AdUnit::Habits(), "videos/interstitial.mp4") {}

// An app that didn't come from the network's own store has a placement for itself.
void VideoAdManager::UseConfig(const AdConfig& config) {
  // Only the rewarded list is replaced; interstitials and house ads still follow the server's
  // lists.
  const bool fallsOff = _network && _network->name == "AdMob" && !config.fallOffProvider.empty() &&
                        !Device::Facts().isAppFromStore;
  if (fallsOff)
    UseEntries(AdKind::Rewarded, {config.fallOffProvider});
  else
    UseEntries(AdKind::Rewarded, config.providers);
  UseEntries(AdKind::Interstitial, config.providersInterstitial);
  if (!_network) return;
  _rewarded.UseHouseAds(config.providers);
  _interstitial.UseHouseAds(config.providersInterstitial);
}

void VideoAdManager::UseEntries(AdKind kind, const std::vector<std::string>& entries) {
  std::vector<AdUnit::Provider> providers;
  for (const std::string& entry : entries)
    if (const auto provider = FindProvider(kind, entry)) providers.push_back(provider);
  Unit(kind).UseProviders(std::move(providers));
}

void VideoAdManager::AddRewardedProviderDebug(const std::string& entry) {
  // MakeProvider gives a sample only where there is no network, so on phones it has to be in the
  // map before FindProvider looks.
  if (auto& sample = _providers[{AdKind::Rewarded, entry}]; !sample && entry == "editor")
    sample = std::make_shared<MockVideoProvider>();
  auto providers = _rewarded.Providers();
  const auto provider = FindProvider(AdKind::Rewarded, entry);
  // A second call with the same entry finds the same pointer and changes nothing.
  if (!provider || std::ranges::count(providers, provider) > 0) return;
  providers.push_back(provider);
  _rewarded.UseProviders(std::move(providers));
}

MockVideoProvider* VideoAdManager::Mock() const {
  const auto found = _providers.find({AdKind::Rewarded, "editor"});
  // The slot can exist and hold null, if a phone's list named "editor"; dynamic_cast then gives
  // null, too.
  return found == _providers.end() ? nullptr : dynamic_cast<MockVideoProvider*>(found->second.get());
}

AdUnit::Provider VideoAdManager::FindProvider(AdKind kind, const std::string& entry) {
  // A null result doesn't settle the matter: such an entry is tried again at each lookup.
  auto& provider = _providers[{kind, entry}];
  if (!provider) provider = MakeProvider(kind, entry);
  return provider;
}

AdUnit::Provider VideoAdManager::MakeProvider(AdKind kind, const std::string& entry) const {
  if (_network && entry.starts_with(_network->prefix)) {
    // "AdMob:4" gives the id "4" and is reported as "AdMob:4"; "MyTarget2" gives "2" but is
    // reported as "MyTarget", whose prefix has no colon.
    const std::string id = entry.substr(_network->prefix.size()), name(_network->name);
    const bool tellsId = _network->prefix.ends_with(':');
    return std::make_shared<NetworkAdProvider>(tellsId ? entry : name, AdPlacement{name, id, kind});
  }
  if (!_network && entry == "editor") return std::make_shared<MockVideoProvider>();
  if (!_network && (entry == "VKVideo" || entry == "OKVideo"))
    return std::make_shared<PageVideoProvider>(entry, kind);
  if (!_network && entry == "EngineAds")
    if (const auto settings = World::Current().assets.Find<VideoAdSettings>("VideoAdSettings"))
      return std::make_shared<NetworkAdProvider>(
          entry, AdPlacement{entry, settings->engineAdsPlacementIdAndroid, kind});
  // "EngineAds" without its settings ends here, too. What BkAdProvider knows also gets null, but
  // no trace.
  if (!BkAdProvider::IsEntry(entry)) Trace("ad unit is not supported: {0}", entry);
  return nullptr;
}

}  // namespace commerce

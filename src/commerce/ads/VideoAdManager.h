#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "AdConfig.h"
#include "AdUnit.h"
#include "MockVideoProvider.h"

namespace commerce {

// The video ads of this device: one network's, which the server's list chooses for the whole run, or a sample
// where there are no networks.
class VideoAdManager : public engine::Object {
 public:
  explicit VideoAdManager(const AdConfig& config);

  void UseConfig(const AdConfig& config);
  // By its name in the server's list. "editor" is a sample, which testers can have on phones, too.
  void AddRewardedProviderDebug(const std::string& entry);
  MockVideoProvider* Mock() const;  // that sample, once there is one
  AdUnit& Unit(AdKind kind) { return kind == AdKind::Rewarded ? _rewarded : _interstitial; }
  const AdUnit& Unit(AdKind kind) const { return kind == AdKind::Rewarded ? _rewarded : _interstitial; }

 private:
  struct Network;
  static const Network* ChooseNetwork(const AdConfig& config);
  explicit VideoAdManager(const Network* network);
  void UseEntries(AdKind kind, const std::vector<std::string>& entries);
  AdUnit::Provider FindProvider(AdKind kind, const std::string& entry);
  AdUnit::Provider MakeProvider(AdKind kind, const std::string& entry) const;

  const Network* const _network;                                          // none where there are none
  std::map<std::pair<AdKind, std::string>, AdUnit::Provider> _providers;  // all that were ever needed
  AdUnit _rewarded, _interstitial;
};

}  // namespace commerce

#pragma once

#include <string>

#include "app/services/Replaceable.h"
#include "engine/Task.h"

namespace commerce {

// A rewarded ad pays the player who watches it to its end; an interstitial comes between two spins.
enum class AdKind { Rewarded, Interstitial };

// What became of one that was to be shown. An interstitial counts as watched as soon as it is seen.
enum class AdEnd { NotShown, Left, Watched };

// What a network is asked for.
struct AdPlacement {
  std::string network;  // "AdMob"
  std::string id;       // as that network numbers its placements
  AdKind kind = AdKind::Rewarded;
};

// The ad networks that this device can reach. Where nothing is overridden, there are none.
class IAdNetworks : public engine::Object, public app::Replaceable<IAdNetworks> {
 public:
  // Gets an ad ready. False when the network has none now.
  virtual engine::Task<bool> Load(AdPlacement placement);
  // Shows the ad that was loaded, and ends with it.
  virtual engine::Task<AdEnd> Show(AdPlacement placement);
};

}  // namespace commerce

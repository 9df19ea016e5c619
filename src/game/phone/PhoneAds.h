#pragma once

#include "commerce/ads/IAdNetworks.h"

namespace game {

// The phone's ad networks. A placement's name tells what comes of it: "nofill-1" never has an ad, that of
// "noshow-1" can't be shown, and all others have one after a second. `phone ads off` takes the networks away.
class PhoneAds : public commerce::IAdNetworks {
 public:
  engine::Task<bool> Load(commerce::AdPlacement placement) override;
  engine::Task<commerce::AdEnd> Show(commerce::AdPlacement placement) override;
};

}  // namespace game

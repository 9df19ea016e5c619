#include "SpinWinOffers.h"

#include "commerce/ads/Interstitials.h"

namespace game {

SpinWinOffers::Action SpinWinOffers::ShowInterstitial(Reason reason,
                                                      const app::ISlotMachineSpinParameters& spin) {
  return commerce::Interstitials::CreateShowAdAction(reason, spin);
}

}  // namespace game

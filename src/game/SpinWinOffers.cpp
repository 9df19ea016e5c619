/*
 * Hands the slot machine's requests for an ad or an e-mail offer to the features that have them,
 * and returns the actions these create as they are.
 */
#include "SpinWinOffers.h"

#include "commerce/ads/Interstitials.h"
#include "social/email/EmailOffers.h"

namespace game {

SpinWinOffers::Action SpinWinOffers::ShowInterstitial(Reason reason,
                                                      const app::ISlotMachineSpinParameters& spin) {
  return commerce::Interstitials::CreateShowAdAction(reason, spin);
}

SpinWinOffers::Action SpinWinOffers::OfferEmailSubscription(engine::Component&) {
  return social::EmailOffers::OfferAfterBigWin();
}

}  // namespace game

#pragma once

#include "slot_machine/celebrations/ISpinWinOffers.h"

namespace game {

// Brings what other features have behind a large win.
class SpinWinOffers : public slot_machine::ISpinWinOffers {
 public:
  Action ShowInterstitial(Reason reason, const app::ISlotMachineSpinParameters& spin) override;
  Action OfferEmailSubscription(engine::Component& host) override;
};

}  // namespace game

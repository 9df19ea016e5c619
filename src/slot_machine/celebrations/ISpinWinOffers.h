#pragma once

#include <memory>

#include "app/services/Replaceable.h"
#include "app/slot/IAction.h"
#include "app/slot/ISlotMachineSpinParameters.h"
#include "engine/Component.h"

namespace slot_machine {

// What other features add to a large win. Where nothing is overridden, nothing follows it.
class ISpinWinOffers : public app::Replaceable<ISpinWinOffers> {
 public:
  using Action = std::shared_ptr<app::IAction>;
  enum class Reason { BigWin, BonusGame, FreeSpins };

  // A video that the reply asks for, if one is ready and this player may be shown one.
  virtual Action ShowInterstitial(Reason, const app::ISlotMachineSpinParameters&) { return nullptr; }
  virtual Action OfferEmailSubscription(engine::Component& /*host*/) { return nullptr; }
};

}  // namespace slot_machine

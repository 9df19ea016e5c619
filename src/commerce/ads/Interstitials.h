#pragma once

#include "slot_machine/celebrations/ISpinWinOffers.h"

namespace commerce::Interstitials {

// The ad that a spin's reply asks for behind a large win. None for players who have ever paid, and while no
// network has one.
std::shared_ptr<app::IAction> CreateShowAdAction(slot_machine::ISpinWinOffers::Reason reason,
                                                 const app::INotificationsContainer& notifications);

}  // namespace commerce::Interstitials

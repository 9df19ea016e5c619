#pragma once

#include <functional>
#include <memory>

#include "app/slot/NotificationsActionsAbstractParser.h"

namespace social {

// The moments at which the game offers its letters to the player.
namespace EmailOffers {

// Whether an offer that runs out can be shown to the player now.
bool IsTimedOfferOn();
// Where the offer that runs out is made. In each place it opens by itself once a run.
enum class Source { Lobby, BigWin };
// False when there is no such offer now; then nobody is called back.
bool TryShowTimed(Source source, std::function<void()> onClose = nullptr);

// Once a run.
bool CanOfferWithoutMoney();
// Both go on at once when there is nothing to offer.
void OfferWithoutMoney(std::function<void()> next);
std::shared_ptr<app::IAction> OfferAfterBigWin();  // none

}  // namespace EmailOffers

// Makes the offer when a reply to a spin asks for it.
class EmailSpinParser : public app::INotificationsActionsParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
};

}  // namespace social

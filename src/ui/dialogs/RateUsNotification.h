#pragma once

#include "app/services/ServiceProvider.h"
#include "app/slot/NotificationsActionsAbstractParser.h"

namespace ui {

// Asks the player after a spin whether they like the game, when the server chooses so.
class RateUsNotification : public engine::Object, public app::INotificationsActionsParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
};

}  // namespace ui

#pragma once

#include "app/slot/NotificationsActionsAbstractParser.h"

namespace commerce {

// Shows the offers that come with a spin.
class PromoNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void OnCreate() override;
  DESCRIBE(PromoNotificationParser, (NotificationsActionsAbstractParser))
};

}  // namespace commerce

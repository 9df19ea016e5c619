#pragma once

#include "ILevelUpProcessing.h"
#include "app/slot/NotificationsActionsAbstractParser.h"

namespace app {

// The base of all that shows something when a spin has brought the player to a new level.
class LevelUpNotificationHandler : public NotificationsActionsAbstractParser, public ILevelUpProcessor {
 public:
  std::shared_ptr<IAction> TryParse(const INotificationsContainer& notifications,
                                    engine::Ref<ISlotMachine> slotMachine) override;
  DESCRIBE(LevelUpNotificationHandler, (NotificationsActionsAbstractParser))
};

}  // namespace app

/*
 * Turns level-up notifications into an action for the slot: one of that type is read as
 * LevelUpData and handed, with the slot machine and the whole container, to TryProcessLevelUp,
 * which a derived class implements.
 */
#include "LevelUpNotificationHandler.h"

#include "LevelUpInfoParser.h"
#include "app/connection/CommandReply.h"

namespace app {

std::shared_ptr<IAction> LevelUpNotificationHandler::TryParse(const INotificationsContainer& notifications,
                                                              engine::Ref<ISlotMachine> slotMachine) {
  return NotificationsContainerExtensions::BuildSequentialHandler(
      &notifications, LevelUpInfoParser::notificationType, [&](const framework::JsonObject& notification) {
        const auto data = CommandReply::Read<LevelUpData>(notification);
        return TryProcessLevelUp({data, slotMachine, notifications});
      });
}

}  // namespace app

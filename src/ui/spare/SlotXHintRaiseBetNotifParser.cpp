/*
 * Turns a "betUp" notification into an action that shows the hint, and gives null when there is
 * none.
 */
#include "SlotXHintRaiseBetNotifParser.h"

namespace ui {

REGISTER(SlotXHintRaiseBetNotifParser)

std::shared_ptr<app::IAction> SlotXHintRaiseBetNotifParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  using app::NotificationsContainerExtensions::GetNotifications;
  return GetNotifications(&notifications, "betUp").empty() ? nullptr : ShowHintAction(hint);
}

}  // namespace ui

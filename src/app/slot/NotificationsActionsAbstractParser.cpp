/*
 * Picks the notifications of one type out of a reply and turns them into actions.
 * ParseNotificationHandlers filters through GetNotifications and gives each match to the factory;
 * BuildSequentialHandler then reduces the handlers to a single action or none. A null container
 * counts as an empty one all along this path.
 */
#include "NotificationsActionsAbstractParser.h"

#include "SpinAnimationInARow.h"

namespace app {

bool NotificationsActionsAbstractParser::IsNotificationEmpty(const INotificationsContainer* notifications) {
  // A missing container and a missing list both end as a null array, which has to be tested before
  // Count.
  const auto array = notifications ? notifications->Notifications() : nullptr;
  return !array || array.Count() == 0;
}

void NotificationsActionsAbstractParser::ForEachNotifWithType(
    const INotificationsContainer& notifications, std::string_view type,
    const std::function<void(const framework::JsonObject&)>& process) {
  // The matches are collected before the first call of process, which therefore works through a
  // separate list.
  for (const auto& notification : NotificationsContainerExtensions::GetNotifications(&notifications, type))
    process(notification);
}

namespace NotificationsContainerExtensions {

Notifications GetNotifications(const INotificationsContainer* container, std::string_view notificationType) {
  if (NotificationsActionsAbstractParser::IsNotificationEmpty(container)) return {};
  Notifications found;
  // Null entries are passed over before their type is read.
  for (const auto& notification : container->Notifications().AsObjects())
    if (notification && notification.GetString("type") == notificationType) found.push_back(notification);
  return found;
}

std::vector<std::shared_ptr<IAction>> ParseNotificationHandlers(const INotificationsContainer* container,
                                                                std::string_view notificationType,
                                                                const Factory& factory) {
  // Both checks precede the search, so a wrong call fails even when the reply has no
  // notifications.
  if (!factory) throw framework::ArgumentNullError("factory");
  if (notificationType.empty())
    throw framework::ArgumentError("Value cannot be null or empty.", "notificationType");
  std::vector<std::shared_ptr<IAction>> handlers;
  for (const auto& notification : GetNotifications(container, notificationType))
    if (auto handler = factory(notification)) handlers.push_back(std::move(handler));
  return handlers;
}

std::shared_ptr<IAction> BuildSequentialHandler(const INotificationsContainer* container,
                                                std::string_view notificationType, const Factory& factory) {
  const auto handlers = ParseNotificationHandlers(container, notificationType, factory);
  // A lone handler is returned unwrapped. The count is of handlers, not notifications: three
  // notifications of which the factory refuses two still give the bare action.
  if (handlers.size() > 1) return std::make_shared<SpinAnimationInARow>(handlers);
  return handlers.empty() ? nullptr : handlers.front();
}

}  // namespace NotificationsContainerExtensions

}  // namespace app

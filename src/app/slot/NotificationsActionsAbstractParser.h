#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "ISlotMachine.h"
#include "engine/Component.h"

namespace app {

// Looks through a reply's notifications for the types it knows. The parser may take over their news at once,
// and returns one action that shows them, or nothing.
class INotificationsActionsParser {
 public:
  virtual ~INotificationsActionsParser() = default;
  virtual std::shared_ptr<IAction> TryParse(const INotificationsContainer& notifications,
                                            engine::Ref<ISlotMachine> slotMachine) = 0;
};

// A parser that is a plug-in of the slot's scene.
class NotificationsActionsAbstractParser : public engine::Component, public INotificationsActionsParser {
 public:
  static bool IsNotificationEmpty(const INotificationsContainer* notifications);

  static void ForEachNotifWithType(const INotificationsContainer& notifications, std::string_view type,
                                   const std::function<void(const framework::JsonObject&)>& process);

  DESCRIBE(NotificationsActionsAbstractParser, (Component))
};

namespace NotificationsContainerExtensions {

using Notifications = std::vector<framework::JsonObject>;
using Factory = std::function<std::shared_ptr<IAction>(const framework::JsonObject& notification)>;

// The notifications of one type, in their order.
Notifications GetNotifications(const INotificationsContainer* container, std::string_view notificationType);
// What the factory makes of them, without those of which it makes nothing.
std::vector<std::shared_ptr<IAction>> ParseNotificationHandlers(const INotificationsContainer* container,
                                                                std::string_view notificationType,
                                                                const Factory& factory);
// Plays these actions one after another; nothing when there is no such notification.
std::shared_ptr<IAction> BuildSequentialHandler(const INotificationsContainer* container,
                                                std::string_view notificationType, const Factory& factory);

}  // namespace NotificationsContainerExtensions

}  // namespace app

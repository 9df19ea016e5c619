#pragma once

#include <memory>

#include "NotificationsActionsAbstractParser.h"
#include "app/services/ServiceProvider.h"

namespace app {

// How features outside of a slot machine join its spins. At most one of each class can. An error of one is
// reported and ends its own call only.

class ISlotSpinHandler {
 public:
  virtual ~ISlotSpinHandler() = default;
  // The reply to a spin has arrived.
  virtual void ProcessSpin(const INotificationsContainer& parameters, ISlotMachine& slotMachine) = 0;
};

class ISlotSpinHandlerComposition : public virtual ISlotSpinHandler {
 public:
  virtual void RegisterHandler(std::shared_ptr<ISlotSpinHandler> handler) = 0;
};

class ISlotSpinNotificationHandlers {
 public:
  virtual ~ISlotSpinNotificationHandlers() = default;
  virtual INotificationsActionsParser& CompositeParser() = 0;  // all of them, in a row
  virtual void RegisterParser(std::shared_ptr<INotificationsActionsParser> parser) = 0;
};

namespace ServiceProvider {
inline constexpr Service<ISlotSpinHandlerComposition> slotSpinHandler{"slotSpinHandler"};
inline constexpr Service<ISlotSpinNotificationHandlers> slotSpinNotifications{"slotSpinNotifications"};
}  // namespace ServiceProvider

}  // namespace app

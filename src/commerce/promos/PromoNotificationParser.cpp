/*
 * Turns each "promo" notification of a spin into an action that opens PromosWindow. The offer is
 * read when the notification is parsed, and the action keeps its own copy until it runs.
 */
#include "PromoNotificationParser.h"

#include "PromosWindow.h"
#include "app/slot/Actions.h"
#include "engine/World.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace commerce {

REGISTER(PromoNotificationParser)

void PromoNotificationParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> PromoNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  // In a scene named "Farm" the event is "spin.Farm".
  const std::string eventId = "spin." + engine::World::Current().scenes.Active().name;
  return app::NotificationsContainerExtensions::BuildSequentialHandler(
      &notifications, "promo",
      [&](const framework::JsonObject& notification) -> std::shared_ptr<app::IAction> {
        const framework::JsonObject config = notification.GetObject("config");
        if (!config) return nullptr;
        return std::make_shared<app::AnonymousAction>([=, promo = config.ToObject<PromoData>()] {
          // Nobody waits for the result here, so there is no callback.
          PromosWindow::Show({promo, eventId, nullptr});
        });
      });
}

}  // namespace commerce

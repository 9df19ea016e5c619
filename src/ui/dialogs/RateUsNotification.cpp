/*
 * Registers a parser with the handlers of spin notifications, and offers it as a service. When a
 * container holds something under "rateUs", the parser returns an action; the player is asked when
 * that action runs, not during the parsing.
 */
#include "RateUsNotification.h"

#include "RateUs.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot/Actions.h"
#include "app/slot/SlotSpinServices.h"
#include "engine/World.h"

namespace ui {

constexpr app::Service<RateUsNotification> rateUsNotification{"rateUsNotification"};
static const app::ServiceInitializer rateUsNotificationInitializer(
    rateUsNotification, app::Needs(app::ServiceProvider::slotSpinNotifications),
    [](engine::Ref<app::ISlotSpinNotificationHandlers> notifications) {
      const auto parser = std::make_shared<RateUsNotification>();
      notifications->RegisterParser(parser);
      return parser;
    });

static void Ask() {
  const auto menu = engine::World::Current().Root().Find<IUserExperienceOperations>();
  // Both are looked up at the moment of asking. Without a menu the questions still come, but
  // neither store nor support opens.
  RateUs::CreateInfoAndTryOpen(menu, &app::ServiceProvider::slotGameInterface->Get<app::ISupportRateUs>());
}

std::shared_ptr<app::IAction> RateUsNotification::TryParse(const app::INotificationsContainer& notifications,
                                                           engine::Ref<app::ISlotMachine>) {
  using app::NotificationsContainerExtensions::GetNotifications;
  if (GetNotifications(&notifications, "rateUs").empty()) return nullptr;
  return std::make_shared<app::AnonymousAction>(Ask);
}

}  // namespace ui

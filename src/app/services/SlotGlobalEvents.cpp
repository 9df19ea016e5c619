/*
 * Creates the global events service, which depends on no other, and passes the application's
 * resume event on as its own OnResume.
 */
#include "SlotGlobalEvents.h"

#include "ServiceInitializer.h"
#include "engine/World.h"
#include "framework/frame/ApplicationGlobalEvents.h"

namespace app {

SlotGlobalEvents::SlotGlobalEvents() {
  // The handler captures this, so the connection is kept as a member.
  _resume = framework::ApplicationGlobalEvents::OnResume().Connect(
      [this] { engine::World::Current().Raise(OnResume); });
}

static const ServiceInitializer globalEventsInitializer(ServiceProvider::globalEvents, Needs(),
                                                        [] { return std::make_shared<SlotGlobalEvents>(); });

}  // namespace app

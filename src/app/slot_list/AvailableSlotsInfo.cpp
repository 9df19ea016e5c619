#include "AvailableSlotsInfo.h"

#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"

namespace app {

// A game may list its slots in a way of its own.
static std::shared_ptr<AvailableSlotsInfo> Make(const engine::Ref<ISlotGameInterface>& game) {
  return std::make_shared<AvailableSlotsInfo>(game->Find<IGetAvailableSlotsEx>());
}

static const ServiceInitializer slotsInitializer(ServiceProvider::availableSlotsInfo,
                                                 Needs(ServiceProvider::slotGameInterface), Make);

}  // namespace app

/*
 * Registers the service that lists the available slots, to be made from the slot game interface it
 * needs.
 */
#include "AvailableSlotsInfo.h"

#include "ISlotGameInterface.h"
#include "ServiceInitializer.h"

namespace app {

static const ServiceInitializer slotsInitializer(ServiceProvider::availableSlotsInfo,
                                                 Needs(ServiceProvider::slotGameInterface),
                                                 [](const engine::Ref<ISlotGameInterface>& game) {
                                                   // The command is passed by its address, so the
                                                   // service works with the game's own object.
                                                   return std::make_shared<AvailableSlotsInfo>(
                                                       &game->Get<IGetAvailableSlotsEx>());
                                                 });

}  // namespace app

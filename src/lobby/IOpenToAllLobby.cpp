#include "IOpenToAllLobby.h"

#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"

namespace lobby {

bool IsSlotOpen(const std::string& slotId) {
  const auto* const slots = app::ServiceProvider::userServices->Slots();
  const auto* const slot = slots ? slots->GetSlotInfo(slotId) : nullptr;
  const auto* const openToAll = app::FindPresenter<IOpenToAllLobby>();
  return !slot || slot->isAvailable || (openToAll && openToAll->IsOpened(slotId));
}

}  // namespace lobby

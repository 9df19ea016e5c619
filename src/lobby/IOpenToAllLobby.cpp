#include "IOpenToAllLobby.h"

#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"

namespace lobby {

static const app::SlotAvailabilityInfo* Find(const std::string& slotId) {
  const auto* const slots = app::ServiceProvider::userServices->Slots();
  return slots ? slots->GetSlotInfo(slotId) : nullptr;
}

// The list may be older than the player's level. At the canal that alone opens nothing.
bool IsOwnSlot(const std::string& slotId) {
  const auto* const slot = Find(slotId);
  if (!slot || slot->isAvailable) return true;
  const auto player = app::ServiceProvider::userServices->UserData();
  return app::CurrentProject() != app::ProjectType::DuskwaterSlots && player && player->level >= slot->level;
}

bool IsSlotOpen(const std::string& slotId) {
  const auto* const openToAll = app::FindPresenter<IOpenToAllLobby>();
  return IsOwnSlot(slotId) || (openToAll && openToAll->IsOpened(slotId));
}

}  // namespace lobby

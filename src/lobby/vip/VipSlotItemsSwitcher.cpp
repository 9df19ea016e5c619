#include "VipSlotItemsSwitcher.h"

#include "app/player/User.h"

namespace lobby {

REGISTER(VipSlotItemsSwitcher)

// A slot that the server doesn't list has its ordinary looks.
engine::Task<> VipSlotItemsSwitcher::Choose() {
  co_await app::User::WaitForInitialization();
  co_await engine::Until(app::User::UserSlotsInited);
  const auto* const slot = app::SlotGameSlotsInfo::Current().GetInfoByScene(Owner().Scene()->name);
  const auto* const listed = slot ? app::User::Slots().GetSlotInfo(slot->slotId) : nullptr;
  const bool isVip = listed && listed->vipSlot;
  for (const auto& item : slotItems) item->SetActive(!isVip);
  for (const auto& item : vipSlotItems) item->SetActive(isVip);
}

}  // namespace lobby

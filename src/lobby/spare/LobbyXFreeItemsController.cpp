/*
 * Orders the slots by position and shows each tile as open or closed, with a VIP cover that is
 * updated whenever the VIP status reports a new configuration.
 */
#include "LobbyXFreeItemsController.h"

#include <algorithm>

namespace lobby {

REGISTER(LobbyXFreeItemsController)
REGISTER(LobbyXItem)

using app::SlotAvailabilityInfo;

size_t LobbyXFreeItemsController::Arrange(std::vector<SlotAvailabilityInfo>& slots) const {
  // Slots of equal position keep the order they came in.
  std::ranges::stable_sort(slots, {}, &SlotAvailabilityInfo::position);
  return 0;
}

void LobbyXItem::Setup(const SlotAvailabilityInfo& info, bool, bool) {
  open->SetActive(info.isAvailable);
  closed->SetActive(!info.isAvailable);
  _isVipSlot = info.vipSlot;
  _vipStatus = Owner().Scene()->Find<IVipStatusLobby>();
  if (_vipStatus) _configUpdate = _vipStatus->OnConfigUpdate.Connect([this] { UpdateVipOverlay(); });
  UpdateVipOverlay();
}

void LobbyXItem::UpdateVipOverlay() {
  // Without a VIP status in the scene the cover stays off.
  vipOverlay->SetActive(_isVipSlot && _vipStatus && !_vipStatus->IsVip());
}

void LobbyXItem::OpenVipWindow() {
  if (_vipStatus) _vipStatus->OpenWindow();
}

}  // namespace lobby

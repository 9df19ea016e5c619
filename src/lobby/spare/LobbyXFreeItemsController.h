#pragma once

#include "lobby/LobbyItemsController.h"
#include "lobby/vip/IVipStatusLobby.h"

namespace lobby {

// The row of slots in the lobby of another game, whose players go from quest to quest. All slots are alike
// and stand in the server's order, and the row always opens at the first.
class LobbyXFreeItemsController : public LobbyItemsController {
 public:
  DESCRIBE(LobbyXFreeItemsController, (LobbyItemsController))

 protected:
  size_t Arrange(std::vector<app::SlotAvailabilityInfo>& slots) const override;
  size_t GetFirstShownSlot() const override { return 0; }
};

// Tells on a tile of that lobby whether the slot is open, and covers a VIP slot while the player is no VIP.
class LobbyXItem : public LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;
  void OpenVipWindow();  // for the cover's button

  engine::Ref<engine::SceneObject> open, closed, vipOverlay;
  DESCRIBE(LobbyXItem, (LobbyItemElement), open, closed, vipOverlay, OpenVipWindow)

 private:
  void UpdateVipOverlay();

  bool _isVipSlot = false;
  engine::Ref<IVipStatusLobby> _vipStatus;  // there may be none
  engine::Connection _configUpdate;
};

}  // namespace lobby

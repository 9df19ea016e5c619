#pragma once

#include "engine/touch/Grid.h"
#include "lobby/ILobbyItemsController.h"
#include "ui/widgets/BaseScroll.h"

namespace lobby {

// The VIP lobby's carousel: a few tiles that show any number of slots, and the first one again after the
// last. It opens where the player left it.
class VipLobbyItemsController : public ui::BaseScroll, public ILobbyItemsController {
 public:
  void Init() override;
  void ShowItems(std::vector<app::SlotAvailabilityInfo> slots) override;
  bool IsTapsEnabled() const override { return !IsSwipeScrollingInProgress(); }
  void EnableScrolling(bool enable) override { SetEnabled(enable); }
  const std::vector<engine::Ref<LobbyItem>>& Items() const override { return _itemSlots; }

  engine::Ref<LobbyItem> itemPrefab;
  engine::Ref<engine::Grid> itemsGrid;
  int itemsOnScreenCount = 5;  // tiles
  float maxScale = 1.15f;      // of the tile in the middle
  void OnDisable() override;
  void OnDestroy() override;
  DESCRIBE(VipLobbyItemsController, (BaseScroll), itemPrefab, itemsGrid, itemsOnScreenCount, maxScale)

 protected:
  void OnMoveScroll() override;

 private:
  void RearangeSlots(bool forceSlotUpdate);
  void ScaleItems() const;
  std::string ScrollPositionKey() const;

  std::vector<app::SlotAvailabilityInfo> _availableSlots;
  std::vector<engine::Ref<LobbyItem>> _itemSlots;
  int _currentIndex = 0;  // of the slot in the middle; it counts on when the slots begin anew
};

}  // namespace lobby

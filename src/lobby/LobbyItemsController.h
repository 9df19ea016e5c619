#pragma once

#include "ILobbyItemsController.h"
#include "IOpenToAllLobby.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"

namespace lobby {

// The row of slots in the lobby, which the finger moves: VIP slots first, then the others, then those that
// are announced. It opens at the slot that the player came from.
class LobbyItemsController : public engine::Component, public ILobbyItemsController {
 public:
  void Init() override;
  void ShowItems(std::vector<app::SlotAvailabilityInfo> slots) override;
  void EnableScrolling(bool enable) override { scroll->SetEnabled(enable); }
  void SetRoomBefore(float width) override;
  void ScrollTiles(int count);  // glides to the right, or for less than 0 to the left
  bool IsTapsEnabled() const override { return !_isScrolling; }
  const std::vector<engine::Ref<LobbyItem>>& Items() const override { return _itemSlots; }

  engine::Ref<LobbyItem> itemPrefab, vipItemPrefab;
  engine::Ref<engine::Grid> itemsGrid;
  engine::Ref<engine::ScrollArea> scroll;
  engine::Ref<engine::Camera> viewingCamera;
  std::vector<ComingSoonInfo> comingSoonInfo;
  engine::Ref<engine::SceneObject> arrowLeft, arrowRight;  // show where the row goes on
  float arrowWidth = 0.75f;                                // of the room that each needs at its edge
  int arrowScrollCount = 3;                                // tiles
  double scrollTime = 0.5;                                 // seconds
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(LobbyItemsController, (Component), itemPrefab, vipItemPrefab, itemsGrid, scroll, viewingCamera,
           comingSoonInfo, arrowLeft, arrowRight, arrowWidth, arrowScrollCount, scrollTime, ScrollTiles)

 protected:
  // Puts the slots into the order of the tiles. Gives how many of them, at the start, are VIP slots.
  virtual size_t Arrange(std::vector<app::SlotAvailabilityInfo>& slots) const;
  virtual size_t GetFirstShownSlot() const;

 private:
  void FillGrid(size_t vipCount);
  void BindItems();
  std::optional<ComingSoonInfo> GetComingSoonInfo(const app::SlotAvailabilityInfo& slot) const;
  void FitToView(float width);
  engine::Task<> DrawPosters();
  size_t GetLastAtendedSlot() const;
  void OnScroll();
  void OnKey(const std::string& key);
  void ShowArrows() const;
  void PassBehindBanners();

  engine::Ref<IOpenToAllLobby> _openToAll;                 // there may be none
  std::vector<app::SlotAvailabilityInfo> _availableSlots;  // in the order of the tiles
  std::vector<engine::Ref<LobbyItem>> _itemSlots;
  std::vector<float> _sizes;  // of the tiles
  size_t _vipSlotsCount = 0;
  size_t _currentIndex = 0;  // of the tile in the middle
  float _viewWidth = 0, _roomBefore = 0;
  bool _isScrolling = false;
  engine::TaskHandle _drawing;
  engine::Connections _connections;
};

}  // namespace lobby

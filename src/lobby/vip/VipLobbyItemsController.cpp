/*
 * Shows an endless row of slots with a fixed set of tiles. The row consists of numbered places
 * that run on in both directions, and wrapping a place's number gives both its tile and its slot.
 * Init makes the tiles, ShowItems supplies the slots, and scrolling moves tiles to new places when
 * the middle one changes.
 */
#include "VipLobbyItemsController.h"

#include <algorithm>
#include <cmath>

#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/analytics/GameAnalytics.h"
#include "lobby/LobbyController.h"
#include "lobby/loading/LobbyLoader.h"

namespace lobby {

REGISTER(VipLobbyItemsController)

using namespace engine;
using framework::WindowActionAnalytics::TrackWindowAction;

// Never below zero.
static size_t Wrap(int index, size_t count) {
  // The remainder takes the sign of the index: -1 of 5 gives -1, which becomes 4. The count must
  // not be zero.
  const int remainder = index % int(count);
  return size_t(remainder < 0 ? remainder + int(count) : remainder);
}

std::string VipLobbyItemsController::ScrollPositionKey() const {
  return "LastScrollPos_" + Owner().Scene()->name;
}

void VipLobbyItemsController::Init() {
  TrackWindowAction("VIPLobby", "open");
  FollowDownloads();
  for (int i = 0; i < itemsOnScreenCount; ++i) {
    LobbyItem& item = SceneObject::Clone(*itemPrefab, itemsGrid->Owner());
    item.Owner().name = std::to_string(i);
    item.Owner().SetActive(true);
    item.SetController(Owner().Scene()->Find<LobbyController>());
    _itemSlots.push_back(&item);
  }
  snapSize = itemsGrid->cellWidth;
  BaseScroll::Init();
}

void VipLobbyItemsController::ShowItems(std::vector<app::SlotAvailabilityInfo> slots) {
  const bool isFirst = _availableSlots.empty();
  // VIP slots come first, and both groups keep the server's order.
  std::ranges::stable_partition(slots, &app::SlotAvailabilityInfo::vipSlot);
  _availableSlots = std::move(slots);
  if (_availableSlots.empty()) return;
  // Later lists keep the place the player has scrolled to.
  if (isFirst && !LobbyLoader::IsNewUser()) _currentIndex = int(Preferences::GetInteger(ScrollPositionKey()));
  SetPos(-itemsGrid->cellWidth * float(_currentIndex));
  RearangeSlots(true);
  ScaleItems();
}

void VipLobbyItemsController::OnMoveScroll() {
  const int index = int(std::lround(-GetPos() / itemsGrid->cellWidth));
  if (_availableSlots.empty()) return;
  if (std::exchange(_currentIndex, index) != index) {
    RearangeSlots(false);
    PlayUnlockAnimation();
  }
  ScaleItems();
}

// Each tile keeps its slot as long as it is near the middle.
void VipLobbyItemsController::RearangeSlots(bool forceSlotUpdate) {
  const int count = int(_itemSlots.size()), right = count / 2;
  // With 5 tiles and index 7 the places are 5 to 9. At index 8 they are 6 to 10, so just tile 0
  // moves, from place 5 to 10.
  for (int place = _currentIndex + right - count + 1; place <= _currentIndex + right; ++place) {
    LobbyItem& tile = *_itemSlots[Wrap(place, _itemSlots.size())];
    tile.Owner().transform.SetPosition(Vector2(itemsGrid->cellWidth * float(place), 0));
    tile.SetupNewInfo({.info = _availableSlots[Wrap(place, _availableSlots.size())],
                       .progressManager = _progressManager,
                       .hideHints = [this] { HideHints(); },
                       .comingSoonInfo = std::nullopt},
                      forceSlotUpdate);
  }
}

void VipLobbyItemsController::ScaleItems() const {
  for (const auto& item : _itemSlots) {
    auto& place = item->Owner().transform;
    // The distance from the middle in tile widths: 0 gives the full maxScale, 0.5 half of the
    // growth, and 1 or more the plain size.
    const float offset = std::abs(place.Position().x + GetPos()) / itemsGrid->cellWidth;
    place.SetScale(std::lerp(1.f, maxScale, std::max(0.f, 1 - offset)));
  }
}

void VipLobbyItemsController::OnDisable() { Preferences::SetInteger(ScrollPositionKey(), _currentIndex); }
void VipLobbyItemsController::OnDestroy() { TrackWindowAction("VIPLobby", "close"); }

}  // namespace lobby

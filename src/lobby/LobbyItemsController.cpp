/*
 * Builds the lobby's row of slot tiles and keeps it fitted to the view. ShowItems orders the
 * slots, rebuilds the tiles if their number has changed and binds slot i to tile i;
 * _availableSlots and _itemSlots therefore have to keep the same order and length. OnUpdate calls
 * FitToView when the view's width differs from _viewWidth, and other methods set that to 0 to ask
 * for a new fit. Scrolling comes back through OnScroll, which updates the arrows, the tiles' sizes
 * and _currentIndex, the tile that a later fit brings back to the middle.
 */
#include "LobbyItemsController.h"

#include <algorithm>
#include <cmath>

#include "LobbyController.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Painter.h"
#include "engine/platform/Preferences.h"
#include "engine/touch/Touches.h"
#include "framework/log/Log.h"
#include "slot_machine/actions/IDuels.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(LobbyItemsController)

using namespace engine;
using app::SlotAvailabilityInfo;

void LobbyItemsController::Init() {
  FollowDownloads();
  _connections += scroll->Scrolled.Connect([this](float) { OnScroll(); });
  _connections += Touches::KeyPressed().Connect([this](const std::string& key) { OnKey(key); });
  _openToAll = app::FindPresenter<IOpenToAllLobby>();
  if (_openToAll) _connections += _openToAll->OnOpenedSlotChanged.Connect([this] { BindItems(); });
  // This may fire before ShowItems has been called; BindItems then finds no tiles and does
  // nothing.
  _connections += slot_machine::IDuels::Current().OnChange.Connect([this] { BindItems(); });
}

// It is a mark as well: GetComingSoonInfo knows by it the entries that Arrange has added.
static constexpr int comingSoonLevel = 1000;  // of slots that the server doesn't list

size_t LobbyItemsController::Arrange(std::vector<SlotAvailabilityInfo>& slots) const {
  for (const ComingSoonInfo& coming : comingSoonInfo)
    if (!std::ranges::count(slots, coming.name, &SlotAvailabilityInfo::name))
      slots.push_back({.name = coming.name,
                       .level = comingSoonLevel,
                       .position = int(slots.size()),
                       .displayName = "Coming Soon"});
  // Stable, so that within the VIP slots and within the others the order stays as it was.
  std::ranges::stable_partition(slots, &SlotAvailabilityInfo::vipSlot);
  return size_t(std::ranges::count(slots, true, &SlotAvailabilityInfo::vipSlot));
}

void LobbyItemsController::ShowItems(std::vector<SlotAvailabilityInfo> slots) {
  const size_t vipCount = Arrange(slots);
  // A list with the same counts goes onto the tiles that are there, and the row keeps its scroll
  // position. Other counts need new tiles, as VIP slots have a prefab of their own.
  const bool isNew = slots.size() != _itemSlots.size() || vipCount != _vipSlotsCount;
  _availableSlots = std::move(slots);
  if (isNew) FillGrid(vipCount);
  BindItems();
  if (!isNew) return;
  _currentIndex = GetFirstShownSlot();
  // No view is 0 wide, so the OnUpdate below fits the new row at once instead of a frame later.
  _viewWidth = 0;
  OnUpdate();
  // The former run would go on through a row that has been replaced.
  _drawing.Stop();
  _drawing = Run(DrawPosters());
}

// In the background, one by one, so that none holds up the row when it first scrolls into view.
Task<> LobbyItemsController::DrawPosters() {
  if (!Painter::HasWindow(GetWorld())) co_return;
  co_await Seconds(1);
  // Starts at the tile in the middle and wraps round: with 5 tiles and the middle at 3 the order
  // is 3, 4, 0, 1, 2, as long as the row isn't scrolled.
  for (size_t i = 0; i < _itemSlots.size(); ++i) {
    const Ref<Sprite> poster = _itemSlots[(_currentIndex + i) % _itemSlots.size()]->icon->sprite;
    // The tile may be destroyed during the wait; its poster then counts as done.
    co_await Until([poster] { return !poster || poster->texture->IsReady(); });
  }
}

void LobbyItemsController::FillGrid(size_t vipCount) {
  for (const auto& item : _itemSlots) item->Owner().Destroy();
  _itemSlots.clear();
  // The new tiles have their full size; old values would make PassBehindBanners skip a scale that
  // has to be set.
  _sizes.clear();
  _vipSlotsCount = vipCount;
  for (size_t i = 0; i < _availableSlots.size(); ++i) {
    LobbyItem& item = SceneObject::Clone(i < vipCount ? *vipItemPrefab : *itemPrefab, itemsGrid->Owner());
    // With 2 VIP slots the names run -1, 0, 1, 2 and so on.
    item.Owner().name = std::to_string(int(i) - int(vipCount) + 1);  // "1" is the first slot for everybody
    item.Owner().SetActive(true);
    _itemSlots.push_back(&item);
    item.SetController(Owner().Scene()->Find<LobbyController>());
  }
  itemsGrid->Reposition();
}

// A slot has come when the server lists it and the catalogue knows where it is.
std::optional<ComingSoonInfo> LobbyItemsController::GetComingSoonInfo(
    const SlotAvailabilityInfo& slot) const {
  const auto coming = std::ranges::find(comingSoonInfo, slot.name, &ComingSoonInfo::name);
  // A slot that the server lists but the catalogue lacks is still shown as announced, if
  // comingSoonInfo has it.
  const bool isThere = slot.level != comingSoonLevel && slot.Info();
  return coming == comingSoonInfo.end() || isThere ? std::nullopt : std::optional(*coming);
}

// Whoever duels in a slot may go back there, though it has closed meanwhile.
void LobbyItemsController::BindItems() {
  for (size_t i = 0; i < _itemSlots.size(); ++i) {
    // A copy, so that a duel opens the slot on its tile alone. Once the duel is over, the next
    // binding shows what the server said.
    SlotAvailabilityInfo slot = _availableSlots[i];
    slot.isAvailable |= !slot_machine::IDuels::Current().BetsOf(slot.name).empty();
    _itemSlots[i]->SetupNewInfo({.info = slot,
                                 .progressManager = _progressManager,
                                 .hideHints = [this] { HideHints(); },
                                 .comingSoonInfo = GetComingSoonInfo(slot),
                                 .openToAll = _openToAll && _openToAll->IsOpened(slot.name)},
                                true);
  }
}

void LobbyItemsController::OnDisable() {
  Preferences::SetInteger("LastScrollPos_" + Owner().Scene()->name, int64_t(_currentIndex));
}

// The screen may change its shape at any time.
void LobbyItemsController::OnUpdate() {
  // OnScroll sets it again while the row moves, so taps are off just from a scroll to the next
  // update.
  _isScrolling = false;
  const float width = viewingCamera->View().Size().x;
  if (width != _viewWidth && !_itemSlots.empty()) FitToView(width);
}

// Once the player sees the row, it glides.
void LobbyItemsController::SetRoomBefore(float width) {
  const double seconds = viewingCamera->IsActiveAndEnabled() ? scrollTime : 0;
  Tween::Value(*this, &LobbyItemsController::_roomBefore, width, seconds).OnStep([this] { _viewWidth = 0; });
}

// A short row stands in the middle of the room that it has. A longer one rests with whole tiles between its
// arrows, or behind the banners.
void LobbyItemsController::FitToView(float width) {
  _viewWidth = width;
  const float cell = itemsGrid->cellWidth, length = cell * float(_itemSlots.size());
  const float room = width - _roomBefore;
  // With cells of 2, arrows of 0.75 and a room of 16, (16 - 1.5) / 2 = 7.25 gives 7 whole tiles,
  // 14 wide. A very narrow view still gets one tile.
  const float whole = cell * std::max(1.f, std::floor((room - 2 * arrowWidth) / cell));
  const float shown = length <= room ? length : _roomBefore > 0 ? room : whole;
  // This is the middle of the first tile, counted from the middle of the view. A view of 16 with 4
  // taken by banners shows 12: (4 + 2 - 12) / 2 = -3, so the row begins at -4, where the banners
  // end, and reaches the right edge at 8.
  itemsGrid->Owner().transform.SetPosition(Vector2((_roomBefore + cell - shown) / 2, 0));
  scroll->contentLength = length;
  scroll->visibleLength = shown;
  const size_t index = _currentIndex;
  // Scrolls by whole tiles so that the current one comes to the middle. For index 6 with 7 tiles
  // of 2 on show, floor(7 - 3.5) = 3 tiles or 6 units lie before; of 24 - 14 = 10 that is a value
  // of 0.6.
  const float before = cell * std::floor(float(index) + 1 - shown / cell / 2);
  scroll->SetValue(length > shown ? before / (length - shown) : 0);
  // Should SetValue lead to OnScroll, the index is counted anew from the position, and a tile near
  // an end can't stand in the middle. Restoring it lets the next fit aim at the same tile.
  _currentIndex = index;
  if (arrowLeft) arrowLeft->transform.SetPosition(Vector2(_roomBefore, 0));
  ShowArrows();
  PassBehindBanners();
}

// A tile that gets there shrinks, and is gone once it would look out between two banners alone.
void LobbyItemsController::PassBehindBanners() {
  const float way = scroll->Value() * (scroll->contentLength - scroll->visibleLength);
  _sizes.resize(_itemSlots.size(), 1);
  for (size_t i = 0; i < _itemSlots.size(); ++i) {
    // The part of the tile that has passed the row's left edge. With 5 units scrolled and cells of
    // 2, tiles 0 and 1 have passed entirely, tile 2 by half, and the rest not at all.
    const float hidden = std::clamp(way / itemsGrid->cellWidth - float(i), 0.f, 1.f);
    const float shrunk = 1 - hidden * hidden * hidden;
    // Half passed, a tile has size 0.875 and reaches 0.5 + 0.4375, so it is still seen. At 0.8 it
    // reaches 0.2 + 0.244, below 0.5, and gets size 0.
    const bool isBehind = 1 - hidden + shrunk / 2 < 0.5f;  // in tiles, from the middle of the banners
    const float size = _roomBefore <= 0 ? 1 : isBehind ? 0 : shrunk;
    if (std::exchange(_sizes[i], size) != size) _itemSlots[i]->Owner().transform.SetScale(size);
  }
}

void LobbyItemsController::ShowArrows() const {
  const float range = scroll->contentLength - scroll->visibleLength, before = range * scroll->Value();
  // Less than a quarter of a tile beyond an edge isn't worth an arrow.
  const float worthIt = itemsGrid->cellWidth / 4;
  if (arrowLeft) arrowLeft->SetActive(before > worthIt);
  if (arrowRight) arrowRight->SetActive(range - before > worthIt);
}

// It rests with whole tiles again, wherever the finger has left it.
void LobbyItemsController::ScrollTiles(int count) {
  const float range = scroll->contentLength - scroll->visibleLength, cell = itemsGrid->cellWidth;
  // The whole row is in view; there is nothing to scroll, and range is a divisor below.
  if (range <= 0) return;
  // Rounds to the nearest tile first: 3.3 units scrolled with cells of 2 is 1.65, so 2, and 3 more
  // make 5.
  const float tile = std::round(scroll->Value() * range / cell) + float(count);
  scroll->ScrollTo(tile * cell / range, scrollTime);
}

void LobbyItemsController::OnKey(const std::string& key) {
  // EnableScrolling(false) thus stops the keys too, as does an open window.
  if (!scroll->IsEnabled() || ui::WindowManager::Current().IsAnyWindowOpened()) return;
  if (key == "Left") ScrollTiles(-arrowScrollCount);
  if (key == "Right") ScrollTiles(arrowScrollCount);
}

void LobbyItemsController::OnScroll() {
  _isScrolling = true;
  ShowArrows();
  PassBehindBanners();
  const float way = scroll->Value() * (scroll->contentLength - scroll->visibleLength);
  const float middle = (way + scroll->visibleLength / 2) / itemsGrid->cellWidth;
  // With 3 units scrolled, 14 on show and cells of 2, the middle is at (3 + 7) / 2 = 5, so tile 5.
  // The bounds matter where the row is pulled beyond its ends.
  const size_t index = std::min(size_t(std::max(0.f, middle)), _itemSlots.size() - 1);
  // The unlock animation is asked for when another tile gets to the middle, not at each small
  // movement.
  if (std::exchange(_currentIndex, index) == index) return;
  PlayUnlockAnimation();
}

// A slot that is open to all goes before the one the player came from.
size_t LobbyItemsController::GetFirstShownSlot() const {
  for (size_t i = 0; _openToAll && i < _availableSlots.size(); ++i)
    if (_openToAll->IsOpened(_availableSlots[i].name)) return i;
  return GetLastAtendedSlot();
}

// Or the last slot that the player may open, where that slot is closed for them.
size_t LobbyItemsController::GetLastAtendedSlot() const {
  const auto* user = app::User::UserData();
  const std::string scene = Preferences::GetText(app::Game::LAST_ATENDED_SLOT_PLAYER_PREFS);
  if (!user || !app::User::HasSpun() || scene.empty() || scene == "0") return 0;
  const app::SlotInfo* const slot = app::SlotGameSlotsInfo::Current().GetInfoByScene(scene);
  if (!slot) {
    framework::Log::Error("Unknown scene for slot: " + scene);
    return 0;
  }
  // The preference holds a scene, while the server's list goes by slot id, hence the way through
  // the catalogue.
  const auto last = std::ranges::find(_availableSlots, slot->slotId, &SlotAvailabilityInfo::name);
  if (last == _availableSlots.end()) {
    framework::Log::Error("Info for " + slot->slotId + "slot is not received from server");
    return 0;
  }
  if (user->level >= last->level) return size_t(last - _availableSlots.begin());
  const auto isOpen = [&](const SlotAvailabilityInfo& info) { return info.level <= user->level; };
  // Searches from the end. With levels 1, 5, 10, 20 and a player at 12 it stops at 10; rend is 3
  // steps further, so the index is 3 - 1 = 2. Announced slots, at level 1000, are passed over
  // below that level.
  const auto lastOpen = std::find_if(_availableSlots.rbegin(), _availableSlots.rend(), isOpen);
  return lastOpen == _availableSlots.rend() ? 0 : size_t(_availableSlots.rend() - lastOpen) - 1;
}

}  // namespace lobby

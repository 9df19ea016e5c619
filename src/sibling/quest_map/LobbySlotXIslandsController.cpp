/*
 * Lays the islands out on a scrolling strip of tiles and keeps them in step with the player's
 * level, the state of the map and the shape of the screen. News of the map or the player goes
 * through Fill, which refreshes the tiles or, at a new level, has FitToView lay out the strip
 * again and scroll to the player. The strip has its tiles filled by ShowIsland, which takes the
 * data from SlotXMap. The background follows the same content more slowly and moves its few tiles
 * round as it goes.
 */
#include "LobbySlotXIslandsController.h"

#include <cmath>

#include "XMissionChooseWindow.h"
#include "app/player/User.h"
#include "app/services/EnableObjectIfCurrentLevelIs.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "lobby/LobbyController.h"

namespace sibling::quest_map {

using namespace engine;

REGISTER(XLobbyTilling)
REGISTER(LobbySlotXIslandsController)

// --- The background

void XLobbyTilling::OnUpdate() {
  // The content moves left while the player looks further right, hence the minus. With the content
  // at -20 and a slowness of 4 the way is 5.
  const float way = -content->transform.Position().x / slowness;
  // The empty number lets the first update through even if the way is still 0.
  if (std::exchange(_way, way) == way && _lastSpriteNumber) return;
  Owner().transform.SetPosition(Vector2{-way, Owner().transform.Position().y});
  UpdateSpritePositions();
}

// The tile in the middle of the screen, and as many on each side of it as there are.
void XLobbyTilling::UpdateSpritePositions() {
  const int number = int(std::round(_way / spriteSize)), count = int(sprites.size());
  // The tiles stay as they are until another one reaches the middle.
  if (std::exchange(_lastSpriteNumber, number) == number) return;
  for (int i = number - count / 2; i < number - count / 2 + count; ++i) {
    // The remainder of a negative number is negative in C++, so the count is added and the
    // remainder taken again. With five tiles, place -1 gets tile 4, and around place 3 the places
    // 1 to 5 get tiles 1, 2, 3, 4 and 0.
    SceneObject& sprite = *sprites[size_t(((i % count) + count) % count)];
    sprite.transform.SetPosition(Vector2{spriteSize * float(i), sprite.transform.Position().y});
  }
}

// --- The islands

static constexpr int skyBefore = 2;  // tiles without an island, at the map's beginning

// The level at which the player has last seen the map.
static const PerWorld<int64_t> shownLevel;

void LobbySlotXIslandsController::Init() {
  const auto fill = [this](const auto&...) { Fill(); };
  _connections += SlotXMap::Current().OnStateChanged.Connect(fill);
  _connections += app::ServiceProvider::userServices->OnUserDataChanged.Connect(fill);
  // OnUpdate takes this back, so a scroll blocks taps just until the next update.
  _connections += islands->scroll->Scrolled.Connect([this](float) { _isScrolling = true; });
}

const std::vector<Ref<lobby::LobbyItem>>& LobbySlotXIslandsController::Items() const {
  static const std::vector<Ref<lobby::LobbyItem>> none;
  return none;
}

// What is known already is shown at once; when the server's answer changes the state, Fill runs
// again through the connection made in Init.
void LobbySlotXIslandsController::ShowItems(std::vector<app::SlotAvailabilityInfo>) {
  Fill();
  SlotXMap::Current().Update();
}

void LobbySlotXIslandsController::Fill() {
  const auto* const user = app::User::UserData();
  const auto beginners = Owner().Scene()->Find<app::EnableObjectIfCurrentLevelIs>();
  if (IsEmpty() || !user) {
    if (beginners) beginners->EnableObjects(false);
    return;
  }
  if (beginners) beginners->EnableObjectsFrom(SlotXMap::Current().Now().accessLevel);
  const bool isNew = std::exchange(_userLevel, user->level) != user->level;
  if (!isNew) return islands->Refresh();
  // No real view is 0 wide, so OnUpdate lays the strip out anew right now, with the new level's
  // number of islands.
  _width = 0;
  OnUpdate();
  // The balloon flies when the level is exactly one above the last one shown, as from 6 to 7.
  // After a larger jump it simply stands there. The shown level lives outside this object, so it
  // outlasts a visit to a slot.
  if (std::exchange(*shownLevel, _userLevel) == _userLevel - 1) _flight = Run(FlyOn());
}

// Once the player sees it.
Task<> LobbySlotXIslandsController::FlyOn() {
  const auto lobby = Owner().Scene()->Find<lobby::LobbyController>();
  const Ref<LobbySlotXIsland> island = GetIsland();
  if (!island) co_return;
  const SlotXMapInfo& now = SlotXMap::Current().Now();
  const float rise = HeightOf(now.IslandAt(int(_userLevel) - 1)) - HeightOf(island->Data());
  // The tile is scaled, and the balloon moves within it, so distances on the strip are divided by
  // the scale.
  const Vector2 from = Vector2{-Layout().apart, rise} / Layout().scale;
  // The island may vanish during this wait, which is why it is checked once more afterwards.
  co_await Until([&] { return !lobby || lobby->IsShowed(); });
  if (island) island->LetBalloonCome(from);
}

void LobbySlotXIslandsController::OnUpdate() {
  _isScrolling = false;
  if (_userLevel > 0 && islandsCamera->View().Size().x != _width) FitToView();
}

// A tile more than the screen is wide: a large island reaches into its neighbours' tiles.
void LobbySlotXIslandsController::FitToView() {
  const Vector2 view = islandsCamera->View().Size();
  _width = view.x;
  // Has to be known before the first call of Layout, which chooses by it.
  _isUpright = view.y > view.x;
  islands->tileWidth = Layout().apart;
  islands->scroll->visibleLength = _width + Layout().apart;
  // The extra tile at the end stays empty: 40 islands make 43 tiles, and index 42 would be level
  // 41, which ShowIsland hides.
  const int count = skyBefore + SlotXMap::Current().Now().IslandCount(_userLevel) + 1;
  islands->ShowTiles(count, [this](SceneObject& tile, int index) { ShowIsland(tile, index); });
  islands->scroll->ScrollTo(PlaceOfPlayer());
}

// The player's island comes out from behind the banners, unless the player looks elsewhere.
void LobbySlotXIslandsController::SetRoomBefore(float width) {
  // Taken before the banners are noted, because they change which island has the middle. Comparing
  // the scroll with this old place tells whether the player has looked elsewhere.
  const float before = PlaceOfPlayer();
  _hasBanners = width > 0;
  constexpr double seconds = 0.4;
  Tween::Value(*this, &LobbySlotXIslandsController::_below, _hasBanners, seconds).OnStep([this] {
    if (_userLevel > 0) islands->Refresh();
  });
  if (_width > 0 && std::abs(islands->scroll->Value() - before) < 0.001f)
    islands->scroll->ScrollTo(PlaceOfPlayer(), seconds);
}

void LobbySlotXIslandsController::ShowIsland(SceneObject& tile, int index) {
  // Indices 0 and 1 are sky, and index 2 is level 1.
  const int level = index - skyBefore + 1;
  const auto& now = SlotXMap::Current().Now();
  const bool isThere = level >= 1 && level <= now.IslandCount(_userLevel);
  tile.SetActive(isThere);
  if (!isThere) return;
  const IslandData island = now.IslandAt(level);
  // Where islands overlap, the player's own lies in front, then the large ones, then the small.
  const float height = HeightOf(island), nearer = level == _userLevel   ? -8.f
                                                  : island.slot.empty() ? 0.f
                                                                        : -4.f;
  tile.transform.SetPosition(Vector3{tile.transform.Position().x, height, nearer});
  tile.transform.SetScale(Vector3{Layout().scale, Layout().scale, 1});
  const auto view = tile.Get<LobbySlotXIsland>();
  // Set before SetData, which places the balloon by it.
  view->smallBalloon = Layout().balloon;
  view->SetData(island, _userLevel);
  const IslandData next = now.IslandAt(level + 1);
  view->DrawPath(next, Vector2{Layout().apart, HeightOf(next) - height} / Layout().scale, _userLevel);
}

float LobbySlotXIslandsController::HeightOf(const IslandData& island) const {
  const auto heightIn = [&](const std::vector<float>& heights, float otherwise) {
    // Level 1 takes the first height; with three heights, level 5 takes number 4 % 3 = 1, the
    // second.
    return heights.empty() ? otherwise : heights[size_t(island.level - 1) % heights.size()];
  };
  const IslandsLayout& layout = Layout();
  const float height = heightIn(island.slot.empty() ? layout.small : layout.big, 0);
  // Without heights for below the banners the usual one stands in, and the island stays where it
  // is. Otherwise it glides between the two: from 1 to 0.4, halfway is 0.7.
  const float below = heightIn(island.slot.empty() ? layout.smallBelow : layout.bigBelow, height);
  return height + _below * (below - height);
}

float LobbySlotXIslandsController::PlaceOfPlayer() const {
  const ScrollArea& scroll = *islands->scroll;
  const float range = scroll.contentLength - scroll.visibleLength;
  const int ahead = _hasBanners ? 0 : Layout().ahead;
  // The middle of the tile to look at. Level 10 with nothing ahead and 3.6 between islands gives
  // 11.5 * 3.6 = 41.4. If 16.4 of a length of 154.8 is visible, the scroll value is (41.4 - 8.2) /
  // 138.4, about 0.24. A strip that fits into the view has no range to divide by and stays at 0.
  const float middle = (float(_userLevel - 1 + skyBefore + ahead) + 0.5f) * Layout().apart;
  return range > 0 ? std::clamp((middle - scroll.visibleLength / 2) / range, 0.f, 1.f) : 0;
}

LobbySlotXIsland* LobbySlotXIslandsController::GetIsland() const {
  for (const auto& island : Owner().FindAll<LobbySlotXIsland>())
    if (island->Data().level == _userLevel) return island.Get();
  return nullptr;
}

void LobbySlotXIslandsController::ShowQuestWindow() {
  // A second tap while the first is still waiting for its answer starts nothing.
  if (!_choosing.IsRunning()) _choosing = Run(Choose());
}

// Who has just come back from a quest shall choose among the new ones.
Task<> LobbySlotXIslandsController::Choose() {
  if (co_await SlotXMap::Current().CanOffer()) XMissionChooseWindow::Show({SlotXMap::Current().OpenQuests()});
}

}  // namespace sibling::quest_map

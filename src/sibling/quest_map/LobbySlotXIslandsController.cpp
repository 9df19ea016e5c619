#include "LobbySlotXIslandsController.h"

#include "XMissionChooseWindow.h"
#include "app/player/User.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"

namespace sibling::quest_map {

using namespace engine;

REGISTER(LobbySlotXIslandsController)

void LobbySlotXIslandsController::Init() {
  const auto fill = [this](const auto&...) { Fill(); };
  _connections += SlotXMap::Current().OnStateChanged.Connect(fill);
  _connections += app::ServiceProvider::userServices->OnUserDataChanged.Connect(fill);
  _connections += islands->scroll->Scrolled.Connect([this](float) { _isScrolling = true; });
}

const std::vector<Ref<lobby::LobbyItem>>& LobbySlotXIslandsController::Items() const {
  static const std::vector<Ref<lobby::LobbyItem>> none;
  return none;
}

void LobbySlotXIslandsController::ShowItems(std::vector<app::SlotAvailabilityInfo>) {
  Fill();
  SlotXMap::Current().Update();
}

void LobbySlotXIslandsController::Fill() {
  const auto* const user = app::User::UserData();
  if (IsEmpty() || !user) return;
  const bool isNew = std::exchange(_userLevel, user->level) != user->level;
  if (!isNew) return islands->Refresh();
  _width = 0;
  OnUpdate();
}

void LobbySlotXIslandsController::OnUpdate() {
  _isScrolling = false;
  if (_userLevel > 0 && islandsCamera->View().Size().x != _width) FitToView();
}

// A tile more than the screen is wide: a large island reaches into its neighbours' tiles.
void LobbySlotXIslandsController::FitToView() {
  const Vector2 view = islandsCamera->View().Size();
  _width = view.x;
  _isUpright = view.y > view.x;
  islands->tileWidth = Layout().apart;
  islands->scroll->visibleLength = _width + Layout().apart;
  const int count = _skyBefore + SlotXMap::Current().Now().IslandCount(_userLevel) + 1;
  islands->ShowTiles(count, [this](SceneObject& tile, int index) { ShowIsland(tile, index); });
  ScrollToPlayer();
}

void LobbySlotXIslandsController::SetRoomBefore(float width) {
  const int sky = width > 0 ? 2 : 1;
  if (std::exchange(_skyBefore, sky) != sky) _width = 0;
}

void LobbySlotXIslandsController::ShowIsland(SceneObject& tile, int index) {
  const int level = index - _skyBefore + 1;
  const auto& now = SlotXMap::Current().Now();
  const bool isThere = level >= 1 && level <= now.IslandCount(_userLevel);
  tile.SetActive(isThere);
  if (!isThere) return;
  const IslandData island = now.IslandAt(level);
  const auto& heights = island.slot.empty() ? Layout().small : Layout().big;
  const float nearer = level % 2 == 0 ? -1.f : 0.f;
  tile.transform.SetPosition(
      Vector3{tile.transform.Position().x, heights[size_t(level - 1) % heights.size()], nearer});
  tile.transform.SetScale(Layout().scale);
  tile.Get<LobbySlotXIsland>()->SetData(island, _userLevel);
}

void LobbySlotXIslandsController::ScrollToPlayer() {
  const ScrollArea& scroll = *islands->scroll;
  const float place = (float(_userLevel - 1 + _skyBefore + Layout().ahead) + 0.5f) * Layout().apart;
  islands->scroll->ScrollTo((place - scroll.visibleLength / 2) /
                            (scroll.contentLength - scroll.visibleLength));
}

LobbySlotXIsland* LobbySlotXIslandsController::GetIsland() const {
  for (const auto& island : Owner().FindAll<LobbySlotXIsland>())
    if (island->Data().level == _userLevel) return island.Get();
  return nullptr;
}

void LobbySlotXIslandsController::ShowQuestWindow() {
  if (!_choosing.IsRunning()) _choosing = Run(Choose());
}

// Who has just come back from a quest shall choose among the new ones.
Task<> LobbySlotXIslandsController::Choose() {
  co_await UntilOrAfter(3, [] { return !SlotXMap::Current().IsUpdating(); });
  if (!IsEmpty()) XMissionChooseWindow::Show({SlotXMap::Current().Now().quests});
}

}  // namespace sibling::quest_map

#pragma once

#include "LobbySlotXIsland.h"
#include "engine/picture/Camera.h"
#include "lobby/ILobbyItemsController.h"
#include "ui/widgets/TileStrip.h"

namespace sibling::quest_map {

// How the islands lie on a screen of one shape. The heights repeat.
struct IslandsLayout {
  float apart = 3.6f, scale = 1;
  std::vector<float> big, small;
  int ahead = 0;  // which island has the middle: the player's own, or the next one
  DESCRIBE(IslandsLayout, (), apart, scale, big, small, ahead)
};

// The lobby of Cobbleton: islands in the sky, one for each level. From the one that the player has reached a
// quest leads on to the next.
class LobbySlotXIslandsController : public engine::Component, public lobby::ILobbyItemsController {
 public:
  void Init() override;
  void ShowItems(std::vector<app::SlotAvailabilityInfo> slots) override;
  bool IsTapsEnabled() const override { return !_isScrolling; }
  void EnableScrolling(bool enable) override { islands->scroll->SetEnabled(enable); }
  const std::vector<engine::Ref<lobby::LobbyItem>>& Items() const override;
  bool IsEmpty() const override { return !SlotXMap::Current().Running(); }
  void SetRoomBefore(float width) override;

  void ShowQuestWindow();               // lets the player choose a quest
  LobbySlotXIsland* GetIsland() const;  // the player's own; none while it isn't in sight

  IslandsLayout wide, upright;
  engine::Ref<ui::TileStrip> islands;
  engine::Ref<engine::Camera> islandsCamera;
  void OnUpdate() override;
  DESCRIBE(LobbySlotXIslandsController, (Component), wide, upright, islands, islandsCamera, ShowQuestWindow)

 private:
  void Fill();
  void FitToView();
  void ShowIsland(engine::SceneObject& tile, int index);
  void ScrollToPlayer();
  const IslandsLayout& Layout() const { return _isUpright ? upright : wide; }
  engine::Task<> Choose();

  int64_t _userLevel = 0;
  int _skyBefore = 1;  // tiles without an island, at the map's beginning
  float _width = 0;
  bool _isUpright = false, _isScrolling = false;
  engine::TaskHandle _choosing;
  engine::Connections _connections;
};

}  // namespace sibling::quest_map

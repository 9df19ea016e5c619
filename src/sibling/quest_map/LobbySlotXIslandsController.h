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
  std::vector<float> bigBelow, smallBelow;  // the same below banners, where these hang above the islands
  int ahead = 0;                            // which island has the middle: the player's own, or the next one
  engine::Vector2 balloon{-1.5f, 2.2f};     // from a small island's middle
  DESCRIBE(IslandsLayout, (), apart, scale, big, small, bigBelow, smallBelow, ahead, balloon)
};

// What lies behind the islands: a strip without an end, which moves more slowly than they do.
class XLobbyTilling : public engine::Component {
 public:
  void UpdateSpritePositions();

  std::vector<engine::Ref<engine::SceneObject>> sprites;  // the tiles of the strip
  float spriteSize = 1;                                   // the width of one
  float slowness = 4;                                     // how many times slower it moves
  engine::Ref<engine::SceneObject> content;               // whose movement it follows
  void OnUpdate() override;
  DESCRIBE(XLobbyTilling, (Component), sprites, spriteSize, slowness, content)

 private:
  float _way = 0;  // that the screen has gone along the strip
  std::optional<int> _lastSpriteNumber;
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
  float HeightOf(const IslandData& island) const;
  engine::Task<> FlyOn();
  float PlaceOfPlayer() const;  // on the strip, as its scroll area counts
  const IslandsLayout& Layout() const { return _isUpright ? upright : wide; }
  engine::Task<> Choose();

  int64_t _userLevel = 0;
  bool _hasBanners = false;
  float _below = 0;  // how far the islands have sunk below them, up to 1
  float _width = 0;
  bool _isUpright = false, _isScrolling = false;
  engine::TaskHandle _choosing, _flight;
  engine::Connections _connections;
};

}  // namespace sibling::quest_map

#pragma once

#include "ILobbyItemsController.h"
#include "LobbyEventButtons.h"

namespace lobby {

// The two places for events' banners. They stay where they are while the row of slots moves: it makes room
// for them at its beginning, and later passes behind them. One that hangs there alone has the middle.
class LobbyBanners : public engine::Component {
 public:
  engine::Ref<LobbyEventButtonsViewController> upper, lower;
  engine::Ref<ILobbyItemsController> itemsController;
  engine::Vector2 apart{0, 2.8f};  // how far it is from the lower to the upper one
  float width = 3.45f;             // of the room that the row makes; none where they hang above it
  void OnUpdate() override;
  DESCRIBE(LobbyBanners, (Component), upper, lower, itemsController, apart, width)

 private:
  struct Layout {
    bool hasUpper = false, hasLower = false;
    engine::Vector2 apart;
    float width = 0;
    bool operator==(const Layout&) const = default;
  };
  Layout _layout;
};

// The corners where offers and other events take turns. Upright they share a row, where one that is there
// alone has the middle, too.
class LobbyCorners : public engine::Component {
 public:
  engine::Ref<LobbyEventButtonsViewController> left, right;
  float inset = 0.95f;  // from the screen's side
  bool areInOneRow = false;
  void OnUpdate() override;
  DESCRIBE(LobbyCorners, (Component), left, right, inset, areInOneRow)

 private:
  float _leftWay = 0, _rightWay = 0;  // to the middle
};

}  // namespace lobby

#pragma once

#include <functional>
#include <vector>

#include "engine/SceneObject.h"
#include "engine/touch/ScrollArea.h"

namespace ui {

// A long row of tiles behind a scroll area, of which only those exist that are seen: they are filled anew
// while they pass. A row that is shorter than its window stands in the middle of it.
class TileStrip : public engine::Component {
 public:
  using Fill = std::function<void(engine::SceneObject& tile, int index)>;
  void ShowTiles(int count, Fill fill);  // from the first one on
  void Refresh();                        // what they show has changed
  void ScrollTiles(int tiles);           // glides so many on, or back

  engine::Ref<engine::ScrollArea> scroll;
  engine::Ref<engine::SceneObject> tile;         // a template
  engine::Ref<engine::SceneObject> left, right;  // are shown while there is more that way; none are possible
  float tileWidth = 1;
  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(TileStrip, (Component), scroll, tile, left, right, tileWidth, ScrollTiles)

 private:
  void LayOut();
  void PlaceTiles();

  int _count = 0;
  Fill _fill;
  struct Tile {
    engine::Ref<engine::SceneObject> object;
    int index = -1;
  };
  std::vector<Tile> _tiles;  // the one of an index is always the same
  float _visibleLength = 0;
  engine::Connection _scrolled;
};

}  // namespace ui

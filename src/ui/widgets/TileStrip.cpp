/*
 * Shows a long row with a small pool of tiles that move and are refilled as the row scrolls.
 * LayOut measures the window, sizes the content and clones what tiles are lacking; PlaceTiles then
 * works out from the scroll value which indexes are in sight. Index i falls to tile i % size, so
 * going one tile on refills just one.
 */
#include "TileStrip.h"

#include <algorithm>
#include <cmath>

namespace ui {

REGISTER(TileStrip)

void TileStrip::OnCreate() {
  _scrolled = scroll->Scrolled.Connect([this](float) { PlaceTiles(); });
}

// Upright, the same row may have another window.
void TileStrip::OnUpdate() {
  if (_fill && _visibleLength != scroll->visibleLength) LayOut();
}

void TileStrip::ShowTiles(int count, Fill fill) {
  _count = count;
  _fill = std::move(fill);
  scroll->ScrollTo(0);
  LayOut();
}

void TileStrip::Refresh() {
  // No place has index -1, so PlaceTiles takes the tiles for changed and fills them again.
  for (Tile& tile : _tiles) tile.index = -1;
  PlaceTiles();
}

void TileStrip::ScrollTiles(int tiles) {
  constexpr double seconds = 0.3;
  const float range = scroll->contentLength - scroll->visibleLength;
  // The scroll value is a share of the range: 3 tiles of width 2 over a range of 190 add 6/190.
  if (range > 0) scroll->ScrollTo(scroll->Value() + float(tiles) * tileWidth / range, seconds);
}

void TileStrip::LayOut() {
  _visibleLength = scroll->visibleLength;
  scroll->contentLength = float(_count) * tileWidth;
  scroll->SetValue(scroll->Value());
  // One more than fit, as a window between two places cuts a tile at both ends: 10 / 2 makes 6.
  const auto most = size_t(std::ceil(_visibleLength / tileWidth)) + 1;
  while (_tiles.size() < most) _tiles.push_back({&tile->Clone(*scroll->content)});
  Refresh();
}

void TileStrip::PlaceTiles() {
  const float hidden = std::max(0.f, scroll->contentLength - _visibleLength);
  const int first = int(scroll->Value() * hidden / tileWidth), size = int(_tiles.size());
  // The centre of tile 0 at width 2: -4 for a long row in a window of 10, -2 for a row of 3.
  const float start = (tileWidth - std::min(scroll->contentLength, _visibleLength)) / 2;
  for (int i = first; i < first + size; ++i) {
    Tile& tile = _tiles[size_t(i % size)];
    if (std::exchange(tile.index, i) == i) continue;
    tile.object->SetActive(i < _count);
    if (i >= _count) continue;
    tile.object->transform.SetPosition(engine::Vector2(start + float(i) * tileWidth, 0));
    _fill(*tile.object, i);
  }
  if (left) left->SetActive(hidden > 0 && scroll->Value() > 0);
  if (right) right->SetActive(hidden > 0 && scroll->Value() < 1);
}

}  // namespace ui

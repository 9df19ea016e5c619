/*
 * Adds limits, a scroll bar and a resting place at the last cell to the base scroll. Positions
 * fall from _rightLimit at the start to _leftLimit at the end, and Part turns them into 0 to 1.
 * InitScroll connects the bar, while UpdateGrid measures anew and is needed whenever the cells
 * change.
 */
#include "GridScroll.h"

#include <algorithm>

#include "engine/touch/Collider.h"

namespace ui {

REGISTER(GridScroll)

void GridScroll::InitScroll(engine::Grid& grid) {
  Init();
  UpdateGrid(grid);
  if (!scrollBar) return;
  // Drops the connections of an earlier call, or each move of the bar would be handled twice.
  _bar.Clear();
  _bar += scrollBar->Moved.Connect([this](float part) {
    // Ignores moves that ShowOnBar itself causes, which would otherwise set the position again.
    if (!_isShowingOnBar) SetPart(part);
  });
  _bar += scrollBar->ThumbReleased.Connect([this] {
    // Letting go of the thumb is handled as a touch that ends at once, so the list comes to rest
    // as after a drag.
    StartTouchInternal();
    StopDrag();
  });
}

void GridScroll::UpdateGrid(engine::Grid& grid) {
  _grid = &grid;
  const auto area = Owner().Get<engine::Collider>();
  // Without a collider the window is one cell wide.
  _visibleAreaLength = area ? area->Bounds().Size().x : grid.cellWidth;
  _itemsCount = int(grid.Items().size());
  snapSize = grid.cellWidth;
  _rightLimit = 0;
  // Five cells of width 1 in a window of 3 give -2. If they all fit, the result is 0 or more.
  _leftLimit = _visibleAreaLength - ContentLength();
}

float GridScroll::Part() const {
  const float range = _rightLimit - _leftLimit;
  // With limits of -2 and 0, position -0.5 gives 1 - 1.5 / 2 = 0.25. Without a range there is
  // nothing to divide by, and the list counts as at its start.
  return range > 0 ? 1 - (BaseScroll::Value() - _leftLimit) / range : 0;
}
void GridScroll::SetPart(float part) { SetPos(std::lerp(_rightLimit, _leftLimit, part)); }

void GridScroll::ResetScroll() {
  SetPos(_rightLimit);
  ShowOnBar();
}

// A list that is shorter than its window stands at its lower limit.
void GridScroll::UpdateWishedPos() {
  const float wished = std::max(std::min(WishedPos(), _rightLimit), _leftLimit);
  if (wished != WishedPos()) SetWishedPos(wished);
}

void GridScroll::StopDrag() {
  BaseScroll::StopDrag();
  UpdateWishedPos();
}

void GridScroll::OnMoveScroll() {
  if (vertical) return;
  UpdateWishedPos();
  ShowOnBar();
}

void GridScroll::ShowOnBar() {
  const engine::During showing(_isShowingOnBar);
  if (scrollBar) scrollBar->SetValue(Part());
}

// The last cell also stands at the end when the window holds no whole number of cells.
float GridScroll::RoundScrollValue(float value) const {
  return value <= _leftLimit && _leftLimit < 0 ? _leftLimit : BaseScroll::RoundScrollValue(value);
}

}  // namespace ui

#pragma once

#include "engine/During.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollBar.h"
#include "ui/widgets/BaseScroll.h"

namespace ui {

// A list of the cells of a grid, side by side. It rests with a cell at its start, or with its last one at its
// end.
class GridScroll : public BaseScroll {
 public:
  void InitScroll(engine::Grid& grid);
  virtual void UpdateGrid(engine::Grid& grid);  // after its cells have changed
  void UpdateWishedPos();                       // brings it back between the limits
  void ResetScroll();                           // back to the start

  float Part() const;  // from 0, the start, to 1, the end
  void SetPart(float part);
  float ContentLength() const { return _grid ? _grid->cellWidth * float(_itemsCount) : 0; }
  float VisibleAreaLength() const { return _visibleAreaLength; }
  int ItemsCount() const { return _itemsCount; }

  void StopDrag() override;
  float RoundScrollValue(float value) const override;

  engine::Ref<engine::ScrollBar> scrollBar;  // none is possible
  DESCRIBE(GridScroll, (BaseScroll), scrollBar, ResetScroll)

 protected:
  void OnMoveScroll() override;

  engine::Ref<engine::Grid> _grid;
  float _leftLimit = 0, _rightLimit = 0;  // the lowest and the highest position in which it rests

 private:
  void ShowOnBar();

  float _visibleAreaLength = 0;
  int _itemsCount = 0;
  bool _isShowingOnBar = false;
  engine::Connections _bar;
};

}  // namespace ui

#pragma once

#include "BaseScroll.h"

namespace ui {

// A path that is dragged along one axis and moves on a slope.
class DiagonalScroll : public BaseScroll {
 public:
  // How far it can be dragged from its beginning, to either side.
  void SetStartLimit(float limit) { _startLimit = limit * Speed(); }
  void SetEndLimit(float limit) { _endLimit = limit * Speed(); }
  float StartLimit() const { return _startLimit; }
  float EndLimit() const { return _endLimit; }

  void TranslatePos(float delta) override { MoveContent({xSpeed * delta, ySpeed * delta}); }
  engine::Vector3 CalculatePositionForValue(float value) const override;

  float xSpeed = 1, ySpeed = 1;  // for each unit of the finger's way
  DESCRIBE(DiagonalScroll, (BaseScroll), xSpeed, ySpeed)

 protected:
  void OnMoveScroll() override;

 private:
  float Speed() const { return vertical ? ySpeed : xSpeed; }

  float _startLimit = 0, _endLimit = 0;
};

}  // namespace ui

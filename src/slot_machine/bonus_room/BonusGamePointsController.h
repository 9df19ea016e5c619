#pragma once

#include "engine/Geometry.h"
#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/picture/ITextView.h"

namespace slot_machine {

// The panel of a bonus game: the bet, the points found so far, and what they win together, with a multiplier
// in some games. The win runs to its new value. A game has the labels that it names.
class BonusGamePointsController : public engine::Component {
 public:
  void Setup(int64_t bet);  // for a new game

  int64_t GetPoints() const { return _points; }
  void AddPoints(int64_t points) { SetPoints(_points + points); }
  void SetPoints(int64_t points);
  void SetMultipliyer(int64_t multiplier);  // comes on top of the one before
  void AddReward(int64_t coins);            // to the win alone

  // Where what was found flies to, in the world.
  engine::Vector3 GetPointsPos() const { return PlaceOf(points); }
  engine::Vector3 GetMultiplayerPos() const { return PlaceOf(multiplier); }
  engine::Vector3 GetRewardPos() const { return PlaceOf(win); }

  engine::Ref<engine::ITextView> bet, points, multiplier, win;
  DESCRIBE(BonusGamePointsController, (Component), bet, points, multiplier, win)

 private:
  engine::Vector3 PlaceOf(const engine::Ref<engine::ITextView>& label) const;
  void CountWin(double seconds);

  int64_t _bet = 0, _points = 0, _multiplier = 0, _coins = 0;
  int64_t _shownWin = 0;
  engine::Tween _counting;
};

}  // namespace slot_machine

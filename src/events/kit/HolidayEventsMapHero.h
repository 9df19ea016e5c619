#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/picture/ITextView.h"

namespace events {

// The figure that walks over an event's map, a step from each point to the next. Points are places in what
// the figure stands on.
class HolidayEventsMapHero : public engine::Component {
 public:
  void SetToPos(engine::Vector2 place);
  using OnStep = std::function<void(size_t point)>;  // that the figure has reached, by its place in the path
  // A walk that is under way gives way to this one. It ends with the last step.
  engine::Task<> SetPathAndGo(std::vector<engine::Vector2> path, OnStep onStep = nullptr);
  void Hurry() { _isInHurry = true; }  // the player doesn't want to wait for the end
  void ShowReward(const std::string& text);

  engine::Ref<engine::Animator> heroAnimator;  // "Step"
  engine::Ref<engine::ITextView> heroRewardVal;
  engine::Ref<engine::SceneObject> heroRewardFX;  // with the text; there may be none
  float heroStepDuration = 1;                     // seconds
  engine::Curve heroMotionCurve = engine::Curve::EaseInOut();
  DESCRIBE(HolidayEventsMapHero, (Component), heroAnimator, heroRewardVal, heroRewardFX, heroStepDuration,
           heroMotionCurve)

 private:
  engine::Task<> Walk(std::vector<engine::Vector2> path, OnStep onStep);

  engine::TaskHandle _walk;
  bool _isInHurry = false;
};

}  // namespace events

#pragma once

#include <string>

#include "engine/SceneObject.h"
#include "engine/touch/TouchItem.h"

namespace lobby {

// Tells another object of a quick, long move of the finger over its own, by the name of an operation for each
// direction.
class UISwipe : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> swipeTarget;  // its own object unless set
  std::string swipeRightSelector = "PrevPage", swipeLeftSelector = "NextPage";
  std::string swipeUpSelector, swipeDownSelector;
  bool normalizeByColliderSize = false;   // else by the screen's size
  float maxTimeForSwipe = 0.75f;          // seconds
  float minSwipeLengthNormilized = 0.2f;  // a part of that size

  void OnStart() override;
  DESCRIBE(UISwipe, (Component), swipeTarget, swipeRightSelector, swipeLeftSelector, swipeUpSelector,
           swipeDownSelector, normalizeByColliderSize, maxTimeForSwipe, minSwipeLengthNormilized)

 private:
  void OnRelease() const;
  engine::Vector2 FullSize() const;  // in pixels

  engine::Ref<engine::TouchItem> _touch;
  engine::Vector2 _start;
  engine::Connections _connections;
};

// Spins the slot's reels when it is told of a swipe.
class UISwipeSpin : public engine::Component {
 public:
  void OnSwipeSpin();
  DESCRIBE(UISwipeSpin, (Component), OnSwipeSpin)
};

}  // namespace lobby
